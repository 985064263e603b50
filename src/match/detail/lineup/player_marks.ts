import { goalKinds } from "../../list/event_kinds.ts";
import { cameOn, type FootballEventModel, wentOff } from "../live/football_live_models.ts";

const cards = [2, 3, 9];
const assist = 21;
const substitution = 11;
const lineupEventKinds = [...cards, ...goalKinds, assist, substitution, cameOn, wentOff];

/** What a player did in the match. Kinds are those of the events; undefined when there is nothing to show. */
interface PlayerMarks {
  card?: number;
  goal?: number;
  /** The first of all that he did, except the change below. */
  first?: number;
  change?: { kind: number; minute: string };
}

export function marksOf(playerId: string, events: readonly FootballEventModel[]): PlayerMarks {
  if (playerId === "") return {};
  const change = events.find(
    (event) => event.kind === substitution && [event.playerId, event.playerId2].includes(playerId),
  );
  const own = events
    .filter((event) => event.playerId === playerId && event !== change)
    .map(({ kind }) => kind);
  return {
    card: own.find((kind) => cards.includes(kind)),
    goal: own.find((kind) => goalKinds.includes(kind)),
    first: own.find((kind) => lineupEventKinds.includes(kind)),
    change: change && {
      kind: change.playerId2 === playerId ? wentOff : cameOn,
      minute: change.eventTime,
    },
  };
}

/** Explained below the pitch. */
export const legendKinds = [1, 7, 13, 8, assist, 2, 3, 9, cameOn, wentOff, 14];
