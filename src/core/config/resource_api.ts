import { type Infer, int, record, rowsOf, text } from "../json/schema.ts";
import { AppNetwork } from "../net/api_client.ts";

/** One entry of a list that the editors keep on the server: a menu row, a switch, a banner. */
export const ResourceConfigItem = record({
  /** The entry's key or kind. */
  button: text,
  classId: text,
  content: text,
  extInfo: text,
  href: text,
  id: int,
  imgUrl: text,
  needLogin: int,
  sort: int,
  title: text,
});
export type ResourceConfigItem = Infer<typeof ResourceConfigItem>;

export const ResourceConfigItems = rowsOf(ResourceConfigItem);

export const ResourceApi = {
  /** Asks for the entries of a list. */
  requestList: (id: string, info?: unknown) =>
    AppNetwork.post("/resource/app-do/list", {
      model: ResourceConfigItems,
      data: info === undefined ? { id } : { id, info },
      showToast: false,
    }),

  /** The entries themselves; null when the request failed. */
  async fetchList(id: string, info?: unknown): Promise<ResourceConfigItem[] | null> {
    const reply = await ResourceApi.requestList(id, info);
    return reply.success ? reply.data : null;
  },
};
