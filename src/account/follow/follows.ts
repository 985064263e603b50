import type { ApiResponse } from "../../core/net/api_response.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Session } from "../../core/session.ts";
import { Emitter } from "../../kit/emitter.ts";
import { showToastMessage } from "../../kit/toast.ts";
import type { FocusItem } from "./focus_models.ts";
import { addExpertFocus, removeExpertFocus, updateTeamFocus } from "./follow_api.ts";

export interface FollowChange {
  id: string;
  follows: boolean;
}

/** The one way to follow things of a kind. Whoever shows such things listens to `changes`. */
export class Follows {
  readonly changes = new Emitter<FollowChange>();
  private readonly running = new Set<string>();

  constructor(
    private readonly save: (id: string, follows: boolean) => Promise<ApiResponse<unknown>>,
    /** Said of a thing without an id. */
    private readonly missingText: string,
  ) {}

  /**
   * Follows it or ends that, if need be after a login. Gives whether the backend did so; undefined when it wasn't
   * asked, because nobody signed in or the last tap is still on its way.
   */
  async set(id: string, follows: boolean): Promise<boolean | undefined> {
    if (id === "") showToastMessage(this.missingText);
    if (id === "" || this.running.has(id)) return undefined;
    this.running.add(id);
    try {
      if (!(await Session.ensureLoggedIn())) return undefined;
      const reply = await this.save(id, follows);
      if (reply.success) this.changes.emit({ id, follows });
      else showFailure(reply);
      return reply.success;
    } finally {
      this.running.delete(id);
    }
  }
}

export const TeamFollows = new Follows(updateTeamFocus, "球队信息异常");

export const ExpertFollows = new Follows(async (id, follows) => {
  if (!follows) return removeExpertFocus(id);
  const reply = await addExpertFocus([id]);
  // The lists of matches come with this file, and hardly ever need the question.
  if (reply.success) void import("./expert_subscription.ts").then((file) => file.offerExpertSubscription());
  return reply;
}, "用户不可用");

/** Follows a selection that the app has proposed, without any question. */
export async function followExperts(ids: readonly string[]): Promise<boolean> {
  const reply = await addExpertFocus(ids, { encrypted: false });
  if (reply.success) for (const id of ids) ExpertFollows.changes.emit({ id, follows: true });
  else showFailure(reply);
  return reply.success;
}

/** Whether a thing is followed after a change: 1 or 0, as the backend writes it. */
export const focusAfter = (change: FollowChange, id: string, focus: number): number =>
  change.id === id ? Number(change.follows) : focus;

export const withChange = (items: readonly FocusItem[], change: FollowChange): FocusItem[] =>
  items.map((item) => ({ ...item, focus: focusAfter(change, item.id, item.focus) }));
