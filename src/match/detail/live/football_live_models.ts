import {
  anyAsText,
  type Infer,
  int,
  record,
  rowsOf,
  rowsOrNone,
  type Schema,
  text,
  withDefault,
} from "../../../core/json/schema.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";

const noKind = withDefault(int, -1);

/** The two players of a substitution. */
export const cameOn = 1101;
export const wentOff = 1102;

/** Something that happened: what a player did, or the end of a period. */
export const FootballEventModel = record({
  /** The minute, such as "45+2". */
  eventTime: text,
  /** Both names of a substitution, with "↑" and "↓" between them. */
  playerCh: text,
  playerId: anyAsText,
  /** Who went off, when `playerId` came on. */
  playerId2: anyAsText,
  kind: noKind,
  /** 1 for the home team. */
  isHome: int,
  /** What the end of a period says, such as its score. */
  halfScore: text,
});
export type FootballEventModel = Infer<typeof FootballEventModel>;

/** A line of the commentary. */
export const TextLiveModel = record({ content: text, kind: noKind, processTime: text });
export type TextLiveModel = Infer<typeof TextLiveModel>;

/** A statistic of both teams; "-" is no value. */
export const TechnicStatModel = record({ kind: int, technicCn: text, homeData: text, guestData: text });
export type TechnicStatModel = Infer<typeof TechnicStatModel>;

const statistics = rowsOrNone(TechnicStatModel, ({ kind, technicCn }) => `${kind}_${technicCn}`);

export const TechnicGroupModel = record({ title: text, technicDetail: statistics });
export type TechnicGroupModel = Infer<typeof TechnicGroupModel>;

/** One statistic that can't be read doesn't take the others with it. */
export const TechnicResult = record({
  /** Those of the summary. */
  topDetail: statistics,
  technicDetail: rowsOrNone(TechnicGroupModel, ({ title }) => title),
});
export type TechnicResult = Infer<typeof TechnicResult>;

const post = <T>(path: string, model: Schema<T>, data: unknown) =>
  AppNetwork.post(`/match/app-match-do/${path}`, { model, data, encrypted: false });

export const fetchMatchEvents = (matchId: number) => post("event", rowsOf(FootballEventModel), matchId);

export const fetchMatchTextLive = (matchId: number) =>
  post("textLive", rowsOf(TextLiveModel), { qxbId: matchId, strategy: 0 });

export const fetchMatchTechnic = (matchId: number) => post("technic", TechnicResult, matchId);
