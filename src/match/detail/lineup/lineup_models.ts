import {
  anyAsText,
  decimal,
  emptyIfUnreadable,
  type Infer,
  isJsonMap,
  record,
  renamed,
  rowsOf,
  type Schema,
  wholePart,
} from "../../../core/json/schema.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";

export const LineupPlayerModel = record({
  playerId: anyAsText,
  playerLogo: anyAsText,
  nameCn: anyAsText,
  /** On the shirt. */
  number: anyAsText,
  positionName: anyAsText,
  /** Empty for those who haven't played. */
  rating: anyAsText,
});
export type LineupPlayerModel = Infer<typeof LineupPlayerModel>;

/** Somebody who is injured or suspended. */
export const SuspendedPlayerModel = record({
  nameChs: anyAsText,
  number: anyAsText,
  photo: anyAsText,
  kind: wholePart,
  position: anyAsText,
  reason: anyAsText,
});
export type SuspendedPlayerModel = Infer<typeof SuspendedPlayerModel>;

const players = rowsOf(LineupPlayerModel, ({ playerId }) => playerId);

/** Each team's members stand in the same object, under names that begin with the team's side. */
const teamLineup = (side: "home" | "guest") => {
  const member = <T>(name: string, schema: Schema<T>) => renamed(side + name, emptyIfUnreadable(schema));
  return record({
    coachName: member("CoachName", anyAsText),
    /** A digit for each row of players, from the defence on; "442" when it is empty. */
    formation: member("Array", anyAsText),
    averageAge: member("AverageAge", decimal),
    /** In units of 10,000 pounds. */
    worth: member("SumWorth", anyAsText),
    /** The goalkeeper first. */
    starters: member("Lineup", players),
    bench: member("Backup", players),
    suspended: member("Suspend", rowsOf(SuspendedPlayerModel)),
  });
};

const homeLineup = teamLineup("home");
const guestLineup = teamLineup("guest");
export type TeamLineup = Infer<typeof homeLineup>;

/** The line-ups of both teams in one match. */
export interface FootballLineupModel {
  home: TeamLineup;
  guest: TeamLineup;
}

const readLineup = (json: unknown): FootballLineupModel => ({
  home: homeLineup.fromJson(json),
  guest: guestLineup.fromJson(json),
});

/** The line-ups of a match, and those of the teams' previous matches. */
export interface FootballLineupReplyModel {
  current: FootballLineupModel;
  previous: FootballLineupModel;
}

export const FootballLineupReplyModel: Schema<FootballLineupReplyModel> = {
  fromJson: (json) => {
    const before = isJsonMap(json) && json.prevMessage;
    return { current: readLineup(json), previous: readLineup(isJsonMap(before) ? before : {}) };
  },
  toJson: ({ current, previous }) => ({ ...writeLineup(current), prevMessage: writeLineup(previous) }),
};

const writeLineup = ({ home, guest }: FootballLineupModel) => ({
  ...(homeLineup.toJson(home) as object),
  ...(guestLineup.toJson(guest) as object),
});

export const fetchMatchLineup = (matchId: number) =>
  AppNetwork.post("/match/app-match-do/lineup", {
    model: FootballLineupReplyModel,
    data: matchId,
    encrypted: false,
  });
