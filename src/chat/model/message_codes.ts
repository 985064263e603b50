/** What a message holds, as the backend numbers it. */
export const ChatMessageContentType = {
  text: 1,
  image: 2,
  orderPlan: 11,
  orderPack: 12,
  orderPlanlist: 13,
  coupon: 14,
  mutiPlan: 15,
  customLink: 16,
  unknown: -1,
} as const;
export type ChatMessageContentType = (typeof ChatMessageContentType)[keyof typeof ChatMessageContentType];

/** As what a message is sent. */
export const ChatRequestSendType = { message: 1, image: 2, mention: 4, coupon: 14 } as const;
export type ChatRequestSendType = (typeof ChatRequestSendType)[keyof typeof ChatRequestSendType];

const contentTypes: readonly number[] = Object.values(ChatMessageContentType);

export function chatContentTypeOf(code: number): ChatMessageContentType {
  if (code === ChatRequestSendType.mention) return ChatMessageContentType.text;
  return contentTypes.includes(code) ? (code as ChatMessageContentType) : ChatMessageContentType.unknown;
}

/** Who writes in a conversation with the service. */
export const ChatMessageSendType = { userToKf: 1, kfToUser: 2, notice: 30, systemToUser: 32 } as const;

/** The `tag` of a message that tells of an event. */
export const ChatMessageSystemType = {
  groupShut: 1,
  finish: 4,
  transfer: 5,
  groupCreate: 6,
  leaderTransfer: 7,
  inviteUser: 8,
  inviteKefu: 9,
  deleteMember: 10,
  quitGroup: 11,
  groupDisable: 12,
  groupUpdate: 13,
  groupMuteMember: 14,
  groupSetManager: 15,
  groupCancelManager: 16,
  /** The message with the same id has been recalled. */
  recall: 18,
} as const;

/** Who writes in a group. */
export const ChatGroupSendRoleType = { system: 0, kefu: 1, user: 2, manage: 3, grouper: 4 } as const;
