/** From where a conversation with the service was opened, as the backend numbers it. */
export const ChatSourceType = {
  chatList: 1,
  live: 2,
  userCenter: 3,
  expertPlan: 4,
  contact: 5,
  expertPack: 6,
  expertHome: 7,
  /** A notice above the pages. */
  float: 8,
} as const;
export type ChatSourceType = (typeof ChatSourceType)[keyof typeof ChatSourceType];

export const chatSourceOf = (from: string): ChatSourceType =>
  Object.hasOwn(ChatSourceType, from)
    ? ChatSourceType[from as keyof typeof ChatSourceType]
    : ChatSourceType.chatList;
