/*
 * Turns a flat list of play-off ties into the rounds of a knockout bracket. The links that ties
 * give to parents and children are first merged into one index, in which each tie gets a level,
 * counted up from the earliest. Places are then handed down from the final. A known stage name, or
 * else the level, chooses the round, and the place chooses the position in it, so both must be
 * ready before the slots are made.
 */
import { FootballStatus } from "../../core/match_status.ts";
import { ScheduleMatchModel } from "../schedule_models.ts";
import { type BracketItemModel, sidesOf } from "./basketball_items.ts";
import {
  inTheirPlaces,
  isForThirdPlace,
  KnockoutBracketModel,
  type KnockoutRoad,
  type KnockoutSlotModel,
} from "./bracket_model.ts";

/** The teams of a round by its name. */
const sizeOfStage: Record<string, number> = { 十六强: 16, 八强: 8, 四强: 4, 决赛: 2 };
const roadOfSize: Record<number, KnockoutRoad> = {
  32: "roadVs32",
  16: "roadVs16",
  8: "roadVs8",
  4: "roadVs4",
  2: "roadVs",
};

/** Makes a tree of the ties of a play-off, which name one another. */
export function buildBasketballBracket(given: readonly BracketItemModel[]): KnockoutBracketModel {
  const items = given.filter(({ vsId, stage, roundName }) => vsId > 0 && !isForThirdPlace(stage, roundName));
  const tree = buildTreeIndex(items);
  const places = placesOf(tree);
  const top = Math.max(0, ...tree.levels.values());
  const rounds = new Map<number, KnockoutSlotModel[]>();
  for (const item of tree.items.values()) {
    // A known stage name wins over the level. Otherwise the highest level has 2 teams and each one
    // below doubles that: with top 2, a tie of level 0 gets 2 ** 3 = 8.
    const size = sizeOfStage[item.stage] ?? 2 ** (top - tree.levels.get(item.vsId)! + 1);
    rounds.set(size, [...(rounds.get(size) ?? []), slotOf(item, places.get(item.vsId)!)]);
  }
  const model: KnockoutBracketModel = KnockoutBracketModel.create({ empty: items.length === 0 });
  for (const [size, slots] of rounds) {
    const road = roadOfSize[size];
    // A round of 8 teams has 4 places. Sizes without a road, such as 64, are left out.
    if (road) model[road] = inTheirPlaces(slots, size / 2);
  }
  return model;
}

interface BracketTreeIndex {
  items: Map<number, BracketItemModel>;
  /** The ties from which the teams of a tie come. */
  children: Map<number, number[]>;
  roots: number[];
  /** 0 for the earliest ties. */
  levels: Map<number, number>;
}

function buildTreeIndex(given: readonly BracketItemModel[]): BracketTreeIndex {
  const items = new Map(given.map((item) => [item.vsId, item]));
  const children = new Map(given.map(({ vsId }) => [vsId, [] as number[]]));
  const link = (child: number, parent: number) => {
    const known = children.get(parent);
    // Parent and child may both report the same link, and either may name a tie that is not in the
    // list, so a child is added once and unknown ids are ignored.
    if (child !== parent && items.has(child) && known && !known.includes(child)) known.push(child);
  };
  for (const { vsId, parentVsIds, childrenVsIds } of given) {
    for (const parent of parentVsIds) link(vsId, parent);
    for (const child of childrenVsIds) link(child, vsId);
  }
  const isChild = new Set([...children.values()].flat());
  const roots = [...items.keys()].filter((vsId) => !isChild.has(vsId));

  const levels = new Map<number, number>();
  const onTheWay = new Set<number>();
  const visit = (vsId: number) => {
    // Ties that name one another in a circle would never end.
    if (levels.has(vsId) || onTheWay.has(vsId)) return;
    onTheWay.add(vsId);
    const below = children.get(vsId)!;
    below.forEach(visit);
    // The children are visited first because their levels are needed here. Without children the
    // maximum is -1 and the level 0; a child still on the way also counts as -1.
    levels.set(vsId, 1 + Math.max(-1, ...below.map((child) => levels.get(child) ?? -1)));
    onTheWay.delete(vsId);
  };
  // Ties in a circle have no root above them, so all ids are visited after the roots.
  [...roots, ...items.keys()].forEach(visit);
  return { items, children, roots, levels };
}

/** The place of each tie in its round, from the final down: the winner who stands first came from the left. */
function placesOf({ items, children, roots }: BracketTreeIndex): Map<number, number> {
  const places = new Map<number, number>();
  const assign = (vsId: number, place: number) => {
    if (places.has(vsId)) return;
    places.set(vsId, place);
    const taken = new Set<number>();
    for (const child of children.get(vsId)!) {
      const wanted = sideOfChild(items.get(child)!, items.get(vsId)!);
      // When a second child wants the side that the first has taken, it gets the other one.
      const side = taken.has(wanted) ? 1 - wanted : wanted;
      taken.add(side);
      // Place 1 leads to places 2 and 3 in the round before.
      assign(child, 2 * place + side);
    }
  };
  const ownPlace = (vsId: number) => Math.max(items.get(vsId)!.number - 1, 0);
  // Roots go first so that the ties below them are placed by their parents; a tie's own number
  // counts only if no parent has placed it yet.
  for (const vsId of [...roots, ...items.keys()]) assign(vsId, ownPlace(vsId));
  return places;
}

/**
 * Gives 0 for left and 1 for right. The winner is looked up in the order in which the parent's
 * teams are drawn; if that finds nobody, odd numbers go left and even ones right.
 */
function sideOfChild({ winTeamId, number }: BracketItemModel, parent: BracketItemModel): number {
  const known = winTeamId > 0 ? sidesOf(parent).findIndex(({ id }) => id === winTeamId) : -1;
  return known >= 0 ? known : number % 2 === 1 ? 0 : 1;
}

function slotOf(item: BracketItemModel, index: number): KnockoutSlotModel {
  const { vsId, roundName, winTeamId } = item;
  const [first, second] = sidesOf(item);
  const match = ScheduleMatchModel.create({
    status: winTeamId > 0 ? FootballStatus.finished : 0,
    ...{ homeId: first.id, homeName: first.name, homeLogo: first.logo, homeScore90: first.score },
    ...{ guestId: second.id, guestName: second.name, guestLogo: second.logo, guestScore90: second.score },
  });
  return { vsId, name: roundName, index, winTeamId, matches: [match] };
}
