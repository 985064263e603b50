import { anyAsText, bool, type Infer, int, record, rowsOf, text } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { tags } from "../../expert/plans/models/field_kinds.ts";

/** An expert, or somebody of the service staff, who goes by the WeChat name. */
export const ExpertServiceInfo = record({
  id: anyAsText,
  name: text,
  logo: text,
  /** The user follows the expert. */
  focus: bool,
  /** 1 when a live room is announced, 2 while it is on air. */
  live: int,
  tagList: tags,
  wechatName: text,
  wechatLogo: text,
  /** The user's account is bound to this member of the staff. */
  bind: bool,
});
export type ExpertServiceInfo = Infer<typeof ExpertServiceInfo>;

export const ContactGroupModel = record({
  type: int,
  list: rowsOf(ExpertServiceInfo),
});
export type ContactGroupModel = Infer<typeof ContactGroupModel>;

export const GroupType = { experts: 1, staff: 7 } as const;

export const SearchApi = {
  async query(word: string): Promise<ApiResponse<ContactGroupModel[]>> {
    const reply = await AppNetwork.post("/info/app-search/query", {
      model: rowsOf(ContactGroupModel),
      data: { word, type: 0 },
      encrypted: false,
    });
    const shown: number[] = Object.values(GroupType);
    return ApiResponse.map(reply, (groups) => groups.filter(({ type }) => shown.includes(type)));
  },

  /** What is shown before the user has entered anything. */
  index: () =>
    AppNetwork.post("/info/app-search/index", {
      model: rowsOf(ContactGroupModel),
      data: {},
      encrypted: false,
    }),
};

export const bindSalesExpert = (id: string) => AppNetwork.submit("/user/usr-do/bindSaler", { data: id });
