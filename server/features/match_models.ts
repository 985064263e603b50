/*
 * Offers two paid modules about a match: how the experts' plans spread, and a model drawn from the
 * odds. Each is known by an id made of match and type, which the overview request hands out and
 * the purchase and the free VIP unlock take back. Both of these put the id into the same set of
 * the user, and isOpenTo reads it to decide what is shown. The model rests on readingOf, applied
 * to the match itself and, for its record of hits, to recent finished ones.
 */
import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { isVip } from "../library.ts";
import { operator } from "../shop.ts";
import { type User, userPart } from "../users.ts";
import { type Bet, basketballBets, footballBets } from "../world/bets.ts";
import type { Calendar } from "../world/calendar.ts";
import { dayOf, timeText } from "../world/days.ts";
import { Dice } from "../world/dice.ts";
import { type Course, type Match, phaseOf } from "../world/match.ts";
import { portraitOf } from "../world/pictures.ts";
import type { Pick, Plan } from "../world/plans.ts";
import type { World } from "../world/world.ts";

/** What is sold about a match besides its plans; codes of the protocol. */
export const distribution = { type: 9, name: "专家方案分布", price: 6, typePath: "/model/expertPlan/match" };
/**
 * An id is the match's id times 100 plus the type, so match 345 gives 34511 here and 34509 for the
 * distribution. Types must differ and stay below 100, or ids could no longer be taken apart.
 */
export const advantage = { type: 11, name: "优势模型", price: 12, typePath: "/model/cool/match" };

/** The id under which something about a match is sold. */
const idOf = (match: Match, { type }: typeof distribution): number => match.id * 100 + type;

/** Modules that the user has bought or opened, and when a free unlock was used. */
const modelsOf = userPart("models", () => ({ open: new Set<number>(), vipUnlocks: [] as number[] }));

/** After the match everybody may read them. */
export const isOpenTo = (user: User | null, match: Match, { type }: { type: number }, now: number): boolean =>
  phaseOf(match, now) === "over" || (user !== null && modelsOf(user).open.has(match.id * 100 + type));

const dailyUnlocks = 3;

/**
 * Only unlocks of the current day count, so the allowance renews itself at the change of day
 * without any reset.
 */
const unlocksUsed = (user: User, now: number): number =>
  modelsOf(user).vipUnlocks.filter((time) => dayOf(time) === dayOf(now)).length;

/** How the experts lean about a match, and what a model makes of its odds. */
export function matchModelEndpoints(backend: Backend): void {
  const { world } = backend;
  // Football is searched first, so a basketball match with the same id as a football match would
  // never be found.
  const find = (matchId: number) => {
    const football = world.football.find(matchId);
    if (football) {
      // A function, not a list: purchases and unlocks also use find but need only the match, and
      // so skip this work.
      const readings = () => lastReadings(world.football, footballBets, world);
      return { match: football, sport: 1 as const, winner: footballBets(football)[0]!, readings };
    }
    const basketball = world.basketball.find(matchId);
    if (!basketball) return undefined;
    const readings = () => lastReadings(world.basketball, basketballBets, world);
    return { match: basketball, sport: 2 as const, winner: basketballBets(basketball)[0]!, readings };
  };

  backend.on("/ai/app/matchAi", ({ matchId }, caller) => {
    const found = find(Number(matchId));
    if (!found) return [];
    const { match, sport, winner, readings } = found;
    const user = backend.userOf(caller);
    // Read once, so that membership, access and the model all judge by the same moment.
    const now = world.now();
    const membership = {
      vip: user !== null && isVip(user, now),
      vipEndTime: user?.vipEnd ? timeText(user.vipEnd) : undefined,
      vipCntTotal: dailyUnlocks,
      vipCntUsed: user ? unlocksUsed(user, now) : 0,
    };
    const moduleOf = (kind: typeof distribution) => ({
      aiId: idOf(match, kind),
      type: kind.type,
      ...membership,
      ...buyersOf(match, kind.type),
    });
    const plans = world.plans.about(match.id, sport);
    const isOpen = (kind: typeof distribution) => isOpenTo(user, match, kind, now);
    const query = (kind: typeof distribution) => `?id=${idOf(match, kind)}`;
    const last = readings();
    const model = {
      ...moduleOf(advantage),
      typePath: "/model/cool/about",
      typeOrderPath: "/model/cool/match",
      buyPath: `/model/cool/pay${query(advantage)}`,
      typeOrderButton: `${advantage.price}钻解锁`,
      view: {
        ...advantageOf(match, winner, isOpen(advantage), now),
        hitStatText: `近${last.length}场命中${last.filter(({ isRight }) => isRight).length}场`,
      },
    };
    // One plan alone makes no spread, so the distribution is offered from two plans on.
    if (plans.length < 2) return [model];
    // The number of plans is open to everybody, but planCnt stays undefined until the user has
    // access.
    const lean = {
      ...moduleOf(distribution),
      typePath: "/model/expertPlan/match",
      typeOrderPath: `/model/expertPlan/order${query(distribution)}`,
      typeOrderButton: "立即订阅",
      expertLogoList: plans.map(({ expert }) => portraitOf(expert)),
      view: {
        matchId: match.id,
        planTotal: plans.length,
        planCnt: isOpen(distribution) ? statisticsOf(plans) : undefined,
      },
    };
    return [model, lean];
  });

  backend.on("/ai/app-ai-order/orderAct", ({ aiId }, caller) => {
    const user = backend.member(caller);
    const now = world.now();
    const match = find(Math.floor(aiId / 100))?.match;
    // Only the distribution can be unlocked this way: for match 345 the id 34509 passes and 34511
    // is refused.
    if (!match || aiId !== idOf(match, distribution)) throw new Refusal(404, "该内容不支持VIP解锁");
    // Comes before the VIP checks so that a repeated request succeeds without using up another
    // unlock.
    if (isOpenTo(user, match, distribution, now)) return true;
    if (!isVip(user, now)) throw new Refusal(403, "您还不是VIP会员");
    if (unlocksUsed(user, now) >= dailyUnlocks) throw new Refusal(400, "今日解锁次数已用完");
    modelsOf(user).open.add(aiId);
    // The time is what unlocksUsed counts; without it the daily limit would never be reached.
    modelsOf(user).vipUnlocks.push(now);
    return true;
  });

  backend.sell("model", (id, user) => {
    const match = find(Math.floor(Number(id) / 100))?.match;
    // The last two digits choose the module; an unknown type or match gives undefined instead of
    // an offer.
    const kind = [distribution, advantage].find(({ type }) => type === Number(id) % 100);
    if (!match || !kind) return undefined;
    const { name, price, typePath } = kind;
    // isBought is also true for everybody once the match is over, since isOpenTo then lets all
    // read.
    return {
      price,
      seller: operator,
      item: { id, name, matchName: `${match.home.name} vs ${match.away.name}` },
      typePath: `${typePath}?matchId=${match.id}`,
      isBought: isOpenTo(user, match, kind, world.now()),
      // The set holds numbers, so an id that comes as text must be converted or isOpenTo wouldn't
      // find it.
      deliver: () => modelsOf(user).open.add(Number(id)),
    };
  });
}

/**
 * The number comes from dice keyed by match and type, not from actual purchases. There are at most
 * five portraits, and fewer when sales are fewer: 3 sales show 3, none shows none.
 */
function buyersOf({ id }: Match, type: number) {
  const sales = new Dice("buyers", id, type).int(0, 400);
  const some = Array.from({ length: Math.min(5, sales) }, (_, index) => portraitOf({ id: id + index }));
  return { sales, userLogoList: some };
}

/** The ways to play that are counted; codes of the protocol. */
const playTypes: Record<string, number> = {
  spf: 1001,
  rqSpf: 1002,
  yp: 1006,
  lqSf: 1006,
  lqRqSf: 1006,
  dx: 1007,
  lqDx: 1007,
};
/**
 * Each choice falls into one of three counters; d is counted with s, and x with f.
 */
const counterOf: Record<string, string> = { s: "s", p: "p", f: "f", d: "s", x: "f" };

/** How the plans spread, by the way to play and its line. */
export function statisticsOf(plans: Plan[]) {
  // Only a plan's first pick counts, and only if its way to play is listed above, so the total can
  // be lower than the number of plans.
  const first = plans.map(({ picks }) => picks[0]!).filter(({ bet }) => playTypes[bet.play]);
  const kindOf = ({ bet }: Pick) => `${bet.play} ${bet.line ?? ""}`;
  // The same play with another line forms a group of its own. Groups stand in the order in which
  // they first appear.
  const playBeans = [...new Set(first.map(kindOf))].map((kind) => {
    const picks = first.filter((pick) => kindOf(pick) === kind);
    const { play, name, line = "0" } = picks[0]!.bet;
    // A pick with several choices counts only for its first.
    const count = (counter: string) => ({
      total: picks.filter(({ picks: [choice] }) => counterOf[choice!] === counter).length,
    });
    const changeCnt = { s: count("s"), p: count("p"), f: count("f") };
    return { playType: playTypes[play], playTypeName: name, line, total: picks.length, changeCnt };
  });
  return { total: first.length, playBeans };
}

/** What the model makes of a match: how likely each outcome is, and how much speaks for a surprise, from 0 to 1. */
export function readingOf(match: Match, { options, result }: Bet, now: number) {
  // Odds of 1.6, 4 and 4 give 0.625, 0.25 and 0.25, together 1.125. Divided by that sum they
  // become shares of about 0.56, 0.22 and 0.22, which add up to 1.
  const chances = options.map(({ o }) => 1 / Number(o));
  const sum = chances.reduce((total, chance) => total + chance, 0);
  const shares = chances.map((chance) => chance / sum);
  // Among equal shares the first option wins.
  const best = shares.indexOf(Math.max(...shares));
  // Scaled by the number of options: equal shares give 1, a certain outcome 0. The shares of 0.56,
  // 0.22 and 0.22 give 0.44 / 0.67, about 0.67, and that makes level 2.
  const surprise = (1 - shares[best]!) / (1 - 1 / options.length);
  // A match called off has no outcome to judge, so it doesn't count as over here.
  const isOver = phaseOf(match, now) === "over" && !match.calledOff;
  // isRight is false before the end too, so it means a miss only together with isOver.
  return {
    ...{ shares, best, surprise, isOver, isRight: isOver && options[best]!.i === result },
    /** In stars: most matches have a favourite who often doesn't win. */
    level: Math.min(5, Math.max(1, Math.ceil(10 * (surprise - 0.5)))),
  };
}

export type Reading = ReturnType<typeof readingOf>;

/** So many of the last matches tell how good the model is. */
const countedMatches = 10;

/** The readings of the last matches that everybody follows. */
export function lastReadings<C extends Course>(
  calendar: Calendar<C>,
  betsOn: (match: Match<C>) => Bet[],
  world: World,
) {
  const now = world.now();
  // Filtering comes before the cut, so the ten are all finished matches of hot leagues. The six
  // days may hold fewer, which is why the hit text names the real length.
  return calendar
    .between(world.today - 5, world.today)
    .toReversed()
    .filter((match) => match.league.hot && !match.calledOff && phaseOf(match, now) === "over")
    .slice(0, countedMatches)
    .map((match) => readingOf(match, betsOn(match)[0]!, now));
}

function advantageOf(match: Match, bet: Bet, isOpen: boolean, now: number) {
  const { options, result } = bet;
  const { shares, best, level, isOver } = readingOf(match, bet, now);
  const dice = new Dice("advantage", match.id);
  // Percentages are rounded one by one and needn't add up to 100: three equal shares show 33 each.
  // isHit is 0 until the match is over, then 1 for the outcome that came and 2 for the others.
  const ysplOptions = options.map(({ i, n }, index) => ({
    name: n,
    percent: `${Math.round(shares[index]! * 100)}%`,
    trend: dice.int(-1, 1),
    isSuggest: Number(index === best),
    isHit: isOver ? (i === result ? 1 : 2) : 0,
  }));
  // Without access the options and the suggestion are left out entirely; the level is shown to
  // everybody.
  return {
    matchId: match.id,
    homeName: match.home.name,
    guestName: match.away.name,
    aiIndexName: advantage.name,
    isOpen: Number(isOpen),
    level,
    ...(isOpen && { ysplOptions, ysplSuggest: options[best]!.n }),
  };
}
