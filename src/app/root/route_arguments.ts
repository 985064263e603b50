import { isJsonMap, parseIntOrZero } from "../../core/json/schema.ts";

/*
 * What pages are given from the arguments of their route. Jumps come from the server: an id is now a number and now a
 * text, and anything may be missing.
 */

const argumentMap = (args: unknown): Record<string, unknown> => (isJsonMap(args) ? args : {});

const textOf = (value: unknown): string => String(value ?? "");

export const readArguments = (args: unknown) => ({ args: argumentMap(args) });

/** `id` is 0 when the arguments name no match. A bare id may stand in their place. */
export function readMatch(args: unknown) {
  const map = argumentMap(args);
  return { id: parseIntOrZero(map.id ?? args), channelId: map.channelId, args: map };
}

export function readExpert(args: unknown) {
  const map = argumentMap(args);
  return { expertId: textOf(map.expertId ?? map.id), timestamp: textOf(map.timestamp), args: map };
}

export function readExpertRank(args: unknown) {
  const map = argumentMap(args);
  return { index: parseIntOrZero(map.index), args: map };
}

export function readMatchExpertRank(args: unknown) {
  const map = argumentMap(args);
  return {
    timestamp: textOf(map.timestamp),
    name: textOf(map.name),
    sportsId: parseIntOrZero(map.sportsId),
    leaguesId: parseIntOrZero(map.leaguesId),
    args: map,
  };
}

/** Without an id the page is about the user who is signed in. */
export const readUser = (args: unknown) => ({ userId: textOf(argumentMap(args).userId) || undefined });

export const readMessageType = (args: unknown) => ({ type: textOf(argumentMap(args).type) });

/** The records that an expert's home page hands to the pages it opens. */
export function readExpertHome(args: unknown) {
  const { expertHome, leagueTop } = argumentMap(args);
  return { expertHome, leagueTop };
}
