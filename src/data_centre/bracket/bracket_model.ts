import { looseId } from "../../core/json/loose_values.ts";
import {
  anyAsText,
  bool,
  emptyIfUnreadable,
  type Infer,
  record,
  renamed,
  rowsOrNone,
} from "../../core/json/schema.ts";
import { ScheduleMatchModel } from "../schedule_models.ts";
import { isShowable, namesTeam } from "../team_names.ts";

const SlotModel = record({
  name: anyAsText,
  /** The place in its round, from 0: the winners of 0 and 1 meet in place 0 of the next round. */
  index: renamed("sort", looseId),
  /** 0 while there is no winner. */
  winTeamId: looseId,
  matches: renamed(
    "scheduleList",
    rowsOrNone(ScheduleMatchModel, ({ matchId }) => matchId),
  ),
});

/** Two teams of whom one goes on, with the matches between them. */
export interface KnockoutSlotModel extends Infer<typeof SlotModel> {
  /** The basketball backend's id of the tie. */
  vsId?: number;
  /** Nothing is known of the tie yet; it keeps its place free. */
  isPlaceholder?: boolean;
}

const road = rowsOrNone(SlotModel);

/** What a cup or play-off looks like after its groups or its season. */
export const KnockoutBracketModel = record({
  roadVs32: road,
  roadVs16: road,
  roadVs8: road,
  roadVs4: road,
  roadVs: road,
  empty: emptyIfUnreadable(bool),
});
export type KnockoutBracketModel = Record<KnockoutRoad, KnockoutSlotModel[]> & { empty: boolean };
export type KnockoutRoad = "roadVs32" | "roadVs16" | "roadVs8" | "roadVs4" | "roadVs";

export interface KnockoutRound {
  label: string;
  slots: KnockoutSlotModel[];
  /** Its ties are series, so that wins count and not goals. */
  isBestOf: boolean;
}

export const finalLabel = "决赛";

/** From the earliest on, with the number of their ties. */
const roads: readonly [road: KnockoutRoad, label: string, ties: number][] = [
  ["roadVs32", "1/16决赛", 16],
  ["roadVs16", "1/8决赛", 8],
  ["roadVs8", "1/4决赛", 4],
  ["roadVs4", "半决赛", 2],
  ["roadVs", finalLabel, 1],
];

/** Those who lost the semi-finals meet as well, beside the tree. */
export const isForThirdPlace = (...names: string[]): boolean =>
  names.some((name) => /季军赛|铜牌赛|三四名/.test(name));

/** The rounds as they are drawn: each tie in its place, and the rounds of which something is known. */
export function displayRounds(model: KnockoutBracketModel): KnockoutRound[] {
  if (model.empty) return [];
  return roads
    .map(([road, label, ties]) => {
      const known = model[road].filter(({ name }) => !isForThirdPlace(name)).map(withShowableMatches);
      const isBestOf = known.some(({ matches }) => matches.length >= 3);
      return { label, slots: inTheirPlaces(known, ties), isBestOf };
    })
    .filter(({ slots }) => slots.some(({ isPlaceholder }) => !isPlaceholder));
}

export const thirdPlaceSlots = (model: KnockoutBracketModel): KnockoutSlotModel[] =>
  roads.flatMap(([road]) => model[road].filter(({ name }) => isForThirdPlace(name)));

export const hasMatches = (model: KnockoutBracketModel | null): model is KnockoutBracketModel =>
  model !== null && displayRounds(model).length > 0;

/** A tree without a single team tells nothing yet. */
export const hasTeam = (model: KnockoutBracketModel): boolean =>
  roads.some(([road]) => model[road].some(({ matches }) => matches.some(namesTeam)));

/** The newest record of a match in the tree. */
export const matchIn = (model: KnockoutBracketModel, id: number): ScheduleMatchModel | undefined =>
  roads
    .flatMap(([road]) => model[road])
    .flatMap(({ matches }) => matches)
    .find(({ matchId }) => matchId === id);

/** The ties of which something is known, with what there is to show. */
export const shownSlots = (slots: readonly KnockoutSlotModel[]): KnockoutSlotModel[] =>
  slots.map(withShowableMatches).filter(({ isPlaceholder }) => !isPlaceholder);

function withShowableMatches(slot: KnockoutSlotModel): KnockoutSlotModel {
  const matches = slot.matches.filter(isShowable);
  return { ...slot, matches, isPlaceholder: slot.isPlaceholder || matches.length === 0 };
}

export const placeholderAt = (index: number): KnockoutSlotModel => ({
  ...SlotModel.create({ index }),
  isPlaceholder: true,
});

/** By their places; those that nobody has named yet stay free. */
export function inTheirPlaces(slots: readonly KnockoutSlotModel[], ties: number): KnockoutSlotModel[] {
  const taken = new Set(slots.map(({ index }) => index));
  const isOrdered = taken.size === slots.length && slots.every(({ index }) => index >= 0 && index < ties);
  const free = isOrdered && slots.length > 0 ? range(ties).filter((index) => !taken.has(index)) : [];
  return [...slots, ...free.map(placeholderAt)].sort((a, b) => a.index - b.index);
}

const range = (length: number) => Array.from({ length }, (_, index) => index);

/** The play-off before a cup: a single round of two matches each, of which nobody draws a tree. */
export function isPlayoffOnly(model: KnockoutBracketModel): boolean {
  const { roadVs16, roadVs8, roadVs4, roadVs } = model;
  const hasLater = [roadVs8, roadVs4, roadVs].some((slots) => slots.length > 0);
  return !hasLater && roadVs16.length > 1 && roadVs16.some(({ matches }) => matches.length > 1);
}
