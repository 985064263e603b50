import { isJsonMap, parseIntOrZero } from "../core/json/schema.ts";
import { idText, pageOpener } from "../core/navigation/page_opener.ts";
import type { BuyParams } from "./plan_pages.ts";

export interface ServiceChatArguments {
  serviceId: number;
  /** Who answers there, such as an expert; others speak as "客服会话". */
  pageTitle?: string;
  /** Where the user came from, such as "expertPlan", and the id of what he was looking at. */
  from?: string;
  sourceData?: string;
  /** The member of the staff whom the user talks to, or who gave him a code. */
  kefuId?: number;
  /** What the sale of something from this conversation counts for. */
  tj?: BuyParams;
}

/** A conversation with a customer service, such as that of an expert. */
export const openServiceChat = pageOpener<ServiceChatArguments, void, Required<ServiceChatArguments>>(
  "/messageCenter/detail",
  (jump, isOwn) => ({
    serviceId: parseIntOrZero(jump.serviceId),
    pageTitle: isOwn ? idText(jump.pageTitle) : "",
    from: idText(jump.from),
    sourceData: idText(jump.sourceData),
    kefuId: parseIntOrZero(jump.kefuId),
    tj: isJsonMap(jump.tj) ? jump.tj : {},
  }),
);

/** What the app has told the user. `type` is the category, as the backend numbers it. */
export const openUserMessages = pageOpener("/messageCenter/userMsg", ({ type }) => ({
  type: parseIntOrZero(type),
}));

export interface GroupChatArguments {
  groupId: number;
  /** Opens the chat at this message. */
  focusAtMessageId?: number;
  /** Opens it at the newest message that mentions the user, or only offers to go there. */
  scrollToAtMessageOnEntry?: boolean;
  showAtBannerOnEntry?: boolean;
}

export const openGroupChat = pageOpener<GroupChatArguments, void, Required<GroupChatArguments>>(
  "/messageCenter/group",
  (jump) => ({
    groupId: parseIntOrZero(jump.groupId),
    focusAtMessageId: parseIntOrZero(jump.focusAtMessageId),
    scrollToAtMessageOnEntry: jump.scrollToAtMessageOnEntry === true,
    showAtBannerOnEntry: jump.showAtBannerOnEntry === true,
  }),
);

/** The conversation that a link names, of a service or of a group. */
export const openChat = (jump: Record<string, unknown>): Promise<void> => {
  const group = openGroupChat.read(jump);
  return group.groupId > 0 ? openGroupChat(group) : openServiceChat(openServiceChat.read(jump));
};

const readGroup = ({ groupId }: Record<string, unknown>) => ({ groupId: parseIntOrZero(groupId) });

export const openGroupMembers = pageOpener("/messageCenter/group/members", readGroup);
export const openGroupNotice = pageOpener("/messageCenter/group/notice", ({ notice }, isOwn) => ({
  notice: isOwn ? idText(notice) : "",
}));
/** The code with which others join. */
export const openGroupQrCode = pageOpener(
  "/messageCenter/group/code",
  ({ groupId, groupName, groupLogo }, isOwn) => ({
    groupId: parseIntOrZero(groupId),
    groupName: isOwn ? idText(groupName) : "",
    groupLogo: isOwn ? idText(groupLogo) : "",
  }),
);
/** Asks for admission to a group. Answers its id once the user belongs to it. */
export const openGroupApply = pageOpener<{ groupId: number }, number>(
  "/messageCenter/group/apply",
  readGroup,
);
