import { AppRouter } from "../../core/navigation/app_router.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Session } from "../../core/session.ts";
import { type UserMarks, useMark } from "../../core/user_marks.ts";
import { Emitter } from "../../kit/emitter.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { addExpertFollows, removeExpertFollow, updateTeamFollow } from "./follow_api.ts";
import { type FollowChange, followedExperts, followedTeams, teamFollowChanges } from "./follow_marks.ts";

/** The one way to follow things of a kind. */
export class Follows {
  private readonly running = new Set<string>();

  constructor(
    readonly marks: UserMarks<string>,
    private readonly save: (id: string, follows: boolean) => Promise<ApiResponse<unknown>>,
    /** Said of a thing without an id. */
    private readonly missingText: string,
    /** What the user has followed or left here. */
    readonly changes = new Emitter<FollowChange>(),
  ) {}

  /** Whether the user follows it, if its record says `recorded`: 1 for yes. */
  has(id: string, recorded: number | boolean): boolean {
    return this.marks.has(id, Boolean(recorded));
  }

  /** Follows what its record says isn't followed, or the other way round. */
  toggle(id: string, recorded: number | boolean): Promise<boolean | undefined> {
    return this.set(id, !this.has(id, recorded));
  }

  /** For what the backend has taken. */
  tell(ids: readonly string[], follows: boolean): void {
    this.marks.set(ids, follows);
    for (const id of ids) this.changes.emit({ id, follows });
  }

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
      if (reply.success) this.tell([id], follows);
      else showFailure(reply);
      return reply.success;
    } finally {
      this.running.delete(id);
    }
  }
}

export const TeamFollows = new Follows(followedTeams, updateTeamFollow, "球队信息异常", teamFollowChanges);

export const ExpertFollows = new Follows(
  followedExperts,
  async (id, follows) => {
    if (!follows) return removeExpertFollow(id);
    const isStillHere = AppRouter.markPlace();
    const reply = await addExpertFollows([id]);
    if (reply.success) void offerSubscription(isStillHere);
    return reply;
  },
  "用户不可用",
);

/** Hardly any follow needs the question. */
async function offerSubscription(isStillHere: () => boolean): Promise<void> {
  const { offerExpertSubscription } = await import("./expert_subscription.ts");
  await offerExpertSubscription(isStillHere);
}

/** Follows a selection that the app has proposed, without any question. */
export async function followExperts(ids: readonly string[]): Promise<boolean> {
  const reply = await addExpertFollows(ids, { encrypted: false });
  if (reply.success) ExpertFollows.tell(ids, true);
  else showFailure(reply, "关注失败");
  return reply.success;
}

/** Whether the user follows it, if its record says `recorded`: 1 for yes. The calling view is redrawn when that changes. */
export const useFollows = (id: string, recorded: number | boolean, follows = ExpertFollows): boolean =>
  useMark(follows.marks, id, Boolean(recorded));
