import {
  anyAsText,
  type Infer,
  int,
  record,
  renamed,
  rowsOf,
  text,
  withDefault,
} from "../../core/json/schema.ts";
import { followedExperts, followedTeams } from "./follow_marks.ts";

const followItem = (nameKey: string) =>
  record({
    id: anyAsText,
    name: renamed(nameKey, text),
    logo: text,
    /** 1 when the user follows it, which goes without saying in a list of what is followed. */
    focus: withDefault(int, 1),
  });

/** An expert or a team that can be followed. */
export type FollowItem = Infer<ReturnType<typeof followItem>>;

const tellFollow = ({ id, focus }: FollowItem): [string, boolean] => [id, focus === 1];

export const FollowExpertPage = record({
  rows: rowsOf(followedExperts.learnFrom(followItem("name"), tellFollow)),
});
export const FollowTeamModel = followedTeams.learnFrom(followItem("nameChsShort"), tellFollow);

/** A league in the picker of teams. */
export const FollowLeagueModel = record({
  leagueId: int,
  leagueName: text,
  teamList: rowsOf(FollowTeamModel, ({ id }) => id),
});
export type FollowLeagueModel = Infer<typeof FollowLeagueModel>;
