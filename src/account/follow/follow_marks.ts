import { UserMarks } from "../../core/user_marks.ts";
import { Emitter } from "../../kit/emitter.ts";

export interface FollowChange {
  id: string;
  follows: boolean;
}

export const followedExperts = new UserMarks<string>();
export const followedTeams = new UserMarks<string>();

/** `TeamFollows.changes`, for the lists of matches, which come before what follows somebody. */
export const teamFollowChanges = new Emitter<FollowChange>();
