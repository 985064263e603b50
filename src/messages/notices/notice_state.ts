/** Something that has arrived while the user does something else. */
export interface InAppNoticeEntry {
  /** The same one that comes twice is shown once. */
  id: string;
  title: string;
  content: string;
  /** The address of the sender's portrait. */
  image?: string;
  /** One of the app's own pictures, shown without a portrait. */
  icon?: string;
  /** What was said matters more than who said it. */
  isChat?: boolean;
  mentionsMe?: boolean;
  /** What the card invites to, in place of "查看". */
  action?: string;
  /** It tells of an unread message: once everything is read there is no need for it. */
  isUnread?: boolean;
  /** Where it leads. */
  onTap: () => unknown;
}

/** Notices wait for others a little, so that a burst of them becomes one card. */
export interface NoticeState {
  mode: "none" | "pending" | "single" | "collection";
  queue: readonly InAppNoticeEntry[];
}

export type NoticeEvent =
  | { kind: "arrived"; notice: InAppNoticeEntry }
  /** The wait is over. */
  | { kind: "due" }
  /** The user has read these elsewhere. */
  | { kind: "outdated"; notices: readonly InAppNoticeEntry[] }
  /** The card was tapped or closed, or has been seen for long enough. */
  | { kind: "closed" };

export const noNotices: NoticeState = { mode: "none", queue: [] };

export function noticesAfter(state: NoticeState, event: NoticeEvent): NoticeState {
  const { mode, queue } = state;
  switch (event.kind) {
    case "arrived": {
      if (queue.some(({ id }) => id === event.notice.id)) return state;
      const isShown = mode === "single" || mode === "collection";
      return { mode: isShown ? "collection" : "pending", queue: [...queue, event.notice] };
    }
    case "due":
      return mode === "pending" ? { mode: queue.length === 1 ? "single" : "collection", queue } : state;
    case "outdated": {
      const left = queue.filter((notice) => !event.notices.includes(notice));
      return left.length === 0 ? noNotices : { mode, queue: left };
    }
    case "closed":
      return noNotices;
  }
}
