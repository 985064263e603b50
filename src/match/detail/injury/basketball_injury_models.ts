/*
 * Asks for the injuries of one basketball match and reads the reply as two lists of the same kind
 * of person. The position code and the type stay as they come; the card turns them into a name and
 * an icon.
 */
import { anyAsText, type Infer, record, rowsOrNone, wholePart } from "../../../core/json/schema.ts";
import { AppNetwork } from "../../../core/net/api_client.ts";

/** Somebody who is injured or suspended. */
export const MatchLineupPersonModel = record({
  playerName: anyAsText,
  shirtNumber: anyAsText,
  /** A code such as "PG". */
  position: anyAsText,
  type: wholePart,
  reason: anyAsText,
});
export type MatchLineupPersonModel = Infer<typeof MatchLineupPersonModel>;

export const BasketballInjuryModel = record({
  homeTeamInfo: rowsOrNone(MatchLineupPersonModel),
  awayTeamInfo: rowsOrNone(MatchLineupPersonModel),
});
export type BasketballInjuryModel = Infer<typeof BasketballInjuryModel>;

/**
 * The id is sent inside an object, whereas the football line-up request sends the bare number.
 */
export const fetchBasketballInjuries = (matchId: number) =>
  AppNetwork.post("/basketball/app-basketball-match-do/player/injury", {
    model: BasketballInjuryModel,
    data: { matchId },
    encrypted: false,
  });
