import { UserMarks } from "../../core/user_marks.ts";

export const followedExperts = new UserMarks<string>();
export const followedTeams = new UserMarks<string>();
