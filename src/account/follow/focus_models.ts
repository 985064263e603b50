import {
  anyAsText,
  type Infer,
  int,
  listOf,
  record,
  renamed,
  text,
  withDefault,
} from "../../core/json/schema.ts";
import { followedExperts, followedTeams } from "./follow_marks.ts";

const focusItem = (nameKey: string) =>
  record({
    id: anyAsText,
    name: renamed(nameKey, text),
    logo: text,
    /** 1 when the user follows it, which goes without saying in a list of what is followed. */
    focus: withDefault(int, 1),
  });

/** An expert or a team that can be followed. */
export type FocusItem = Infer<ReturnType<typeof focusItem>>;

const tellFollow = ({ id, focus }: FocusItem): [string, boolean] => [id, focus === 1];

export const FocusExpertPage = record({
  rows: listOf(followedExperts.learnFrom(focusItem("name"), tellFollow)),
});
export const FocusTeamModel = followedTeams.learnFrom(focusItem("nameChsShort"), tellFollow);

/** A league in the picker of teams. */
export const FocusLeagueTeamsModel = record({
  leagueId: int,
  leagueName: text,
  teamList: listOf(FocusTeamModel),
});
export type FocusLeagueTeamsModel = Infer<typeof FocusLeagueTeamsModel>;
