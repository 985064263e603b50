/*
 * Turns plans, packs and matches into the objects that the endpoints send, as one reader may see
 * them at the world's present time. planRow settles whether the plan is open to the reader, and
 * that one answer governs the marks on the picks, the offer to pay and, through planDetail, the
 * paid analysis. planDetail and packDetail extend the rows of planRow and packRow, and both kinds
 * of row share the figures of the expert. The functions keep nothing between calls: what a reader
 * owns comes from the library, the time from the world.
 */
import type { Backend, Caller } from "../backend.ts";
import {
  dailyVipUnlocks,
  freeViewsLeft,
  freeViewsPerOrder,
  holdsPack,
  isOpenTo,
  isVip,
  libraryOf,
  vipUnlocksUsed,
} from "../library.ts";
import type { User } from "../users.ts";
import type { BasketballCourse } from "../world/basketball.ts";
import { dayOf, timeOn, timeText } from "../world/days.ts";
import type { Expert } from "../world/experts.ts";
import type { FootballCourse } from "../world/football.ts";
import { type Match, scoreText } from "../world/match.ts";
import { basketballRow, footballRow } from "../world/match_rows.ts";
import { type Pack, packsOf } from "../world/packs.ts";
import { logoOf, portraitOf } from "../world/pictures.ts";
import { analysisOf, summaryOf } from "../world/plan_texts.ts";
import {
  type ExpertRecord,
  hitsText,
  isOnSale,
  type Pick,
  PickStatus,
  type Plan,
  pickStatusAt,
  planStatusAt,
  secondsToStart,
} from "../world/plans.ts";
import { readersBy } from "../world/stories.ts";
import type { World } from "../world/world.ts";
import { isFollowing } from "./follows.ts";

/** Whoever reads: nobody's plans are open to a stranger. */
export interface Reader {
  /**
   * Null for a reader without an account, so it has to be checked before a library is opened for
   * it.
   */
  user: User | null;
  /**
   * Also gives the time. A test can move this clock, which the system's clock would not allow.
   */
  world: World;
}

/**
 * Bind the backend once, then call the result for each request, since the user depends on the
 * caller.
 */
export const readersOf =
  (backend: Backend) =>
  (caller: Caller): Reader => ({ user: backend.userOf(caller), world: backend.world });

/** Experts whose buyers are shown an activity. */
export const hasActivity = ({ id }: Expert): boolean => Number(id) % 5 === 1;

/** One plan of a list. */
export function planRow(plan: Plan, reader: Reader) {
  const { user, world } = reader;
  // Read once, so that access, status, countdown and readers of a row all refer to the same
  // moment.
  const now = world.now();
  const { expert, picks } = plan;
  const record = world.plans.recordOf(expert);
  // The expert's packs are passed along because access can come from a pack as well as from the
  // plan itself.
  const isOpen = isOpenTo(user, plan, packsOf(expert), now);
  const status = planStatusAt(plan, now);
  // buy and isCanPay exclude each other: an open plan has buy true and isCanPay 0, a closed one
  // has isCanPay 1 just while it is on sale. The review is put together for a hit and stays empty
  // for every other status.
  return {
    ...expertMembers(expert, record),
    secondTag: secondTagOf(plan, record),
    planId: plan.id,
    sportsId: plan.sport,
    planStatus: status,
    planPublicTime: timeText(plan.published),
    planTitle: plan.title,
    planTitle2: plan.subtitle,
    pv: readersBy(now, plan.published, plan.readers),
    price: String(plan.price),
    priceOld: plan.oldPrice?.toString(),
    points: plan.points,
    activityId: plan.activity,
    buy: isOpen,
    isCanPay: Number(!isOpen && isOnSale(plan, now)),
    startCountdown: secondsToStart(plan, now),
    matchBries: picks.map(({ match }) => matchMembers(match, plan.sport, now)),
    itemShow: picks.map((pick) => pickMembers(pick, isOpen, now)),
    review:
      status === PickStatus.hit
        ? `复盘：${picks.map(scoreOf).join("，")}，走势和赛前分析一致，方案命中。`
        : "",
    vip: user !== null && isVip(user, now),
    vipEndTime: user?.vipEnd ? timeText(user.vipEnd) : "",
    vipCntTotal: dailyVipUnlocks,
    vipCntUsed: user ? vipUnlocksUsed(user, now) : 0,
  };
}

/**
 * Takes the final score without asking the clock, so it suits plans that are decided. planRow
 * calls it after it has found a hit.
 */
const scoreOf = ({ match: { home, away, course } }: Pick): string =>
  `${home.name}${scoreText(course.final)}${away.name}`;

/** What the page of a plan shows. What is paid for stays here until then. */
export function planDetail(plan: Plan, reader: Reader) {
  const { user, world } = reader;
  const now = world.now();
  const { expert } = plan;
  // The row has already settled access, and row.buy below decides whether the analysis is sent or
  // an empty string in its place.
  const row = planRow(plan, reader);
  const packs = packsOf(expert);
  // Pack types are one above the sport they cover: sport 1 looks for type 2, sport 2 for type 3.
  // Without such a pack, the member pack is undefined.
  const forPlans = packs.find(({ type }) => type === plan.sport + 1);
  // The plan itself is left out by identity, which relies on by() returning the same objects that
  // the caller's plan came from.
  const others = world.plans
    .by(expert)
    .filter((other) => other !== plan && planStatusAt(other, now) === PickStatus.open);
  // hotPlanList takes up to three others through planRow rather than planDetail, so the page
  // doesn't nest further pages. A free plan names no paid room and gets 0.
  return {
    ...row,
    advert: plan.advert,
    planSummary: summaryOf(plan, world),
    feeContent: row.buy ? analysisOf(plan, world) : "",
    freeCnt: user ? freeViewsLeft(user, now) : 3,
    freeCntPerOrder: freeViewsPerOrder,
    isFocus: Number(isFollowing(user, expert.id)),
    payRoomId: plan.price > 0 ? world.rooms.paidRoomOf(expert.id) : 0,
    kefuPop: hasActivity(expert) && row.planStatus === PickStatus.open,
    packList: packs.map((pack) => packRow(pack, reader)),
    pack: forPlans && packSummary(forPlans, reader),
    hotPlanList: others.slice(0, 3).map((other) => planRow(other, reader)),
  };
}

function packSummary(pack: Pack, { user, world }: Reader) {
  // Every pack needs a term of 30 days; without one, reading term.days below would throw.
  const term = pack.terms.find(({ days }) => days === 30)!;
  return {
    id: pack.id,
    packType: pack.type,
    title: pack.title,
    title2: pack.subtitle,
    day: term.days,
    num: 30,
    price: term.price,
    priceOld: term.oldPrice,
    buy: holdsPack(user, pack, world.now()),
  };
}

/** One pack of a list. */
export function packRow(pack: Pack, { user, world }: Reader) {
  const now = world.now();
  const { expert, terms } = pack;
  // The end of the term as the library has it, or undefined if there is no entry. Whether the pack
  // is held now is decided by holdsPack, not by this value.
  const end = user ? libraryOf(user).packs.get(pack.id) : undefined;
  const isHeld = holdsPack(user, pack, now);
  // Counts from 1, as the numbered members and the ids of sale do. With terms of 7, 30 and 90 days
  // it is 2, so day2 is 30 and the matching sale id ends in "-2". Without a 30-day term it would
  // be 0 and the lookups below would throw.
  const usual = terms.findIndex(({ days }) => days === 30) + 1;
  // Each term is spread into members with its number: the first gives day1, price1, priceOld1,
  // points1 and tag1. Points are ten times the price, the rate that the sale of packs uses too, so
  // a price of 68 shows 680 points.
  return {
    ...expertMembers(expert, world.plans.recordOf(expert)),
    expertTag: "",
    expertFocus: Number(isFollowing(user, expert.id)),
    expertInfo: `<p>${expert.introduction}</p>`,
    id: pack.id,
    type: pack.type,
    packType: pack.type,
    logo: portraitOf(expert),
    title: pack.title,
    title2: pack.subtitle,
    summary: `<p>${pack.subtitle}。</p><p>内容由${expert.name}本人撰写，每天至少更新一次。</p>`,
    notice: "1. 购买后立即生效，到期自动停止，不会自动续费。\n2. 虚拟内容一经开通，不支持退换。",
    uv: pack.views,
    updateTime: timeText(timeOn(dayOf(now), "0:00")),
    points: Number(Number(expert.id) % 2),
    defaultPrice: usual,
    day: terms[usual - 1]!.days,
    price: terms[usual - 1]!.price,
    ...Object.fromEntries(
      terms.flatMap(({ days, price, oldPrice, tag }, index) => [
        [`day${index + 1}`, days],
        [`price${index + 1}`, price],
        [`priceOld${index + 1}`, oldPrice],
        [`points${index + 1}`, price * 10],
        [`tag${index + 1}`, tag],
      ]),
    ),
    buy: Number(isHeld),
    open: Number(isHeld),
    endTime: end ? timeText(end) : "",
    kefuPop: hasActivity(expert),
    ...renewalOffer(isHeld, now),
  };
}

/** Comes with a pack that is bought again for at least `min`. */
export const renewalGift = { gold: 20, min: 80, name: "续订礼券", remark: "30天内有效" };

/** Who holds a pack is offered a gift for buying on, until the end of the day. */
function renewalOffer(isHeld: boolean, now: number) {
  // Clients still get rebuy as 0, but none of the payAgain members.
  if (!isHeld) return { rebuy: 0 };
  // The amount is sent apart from the rest of the gift, as a number in payAgainGold and as text in
  // content. What remains, min, name and remark, goes into the list as it is.
  const { gold, ...gift } = renewalGift;
  // The offer ends at 0:00 of the following day, so at 20:40 it has 3 hours and 20 minutes left.
  return {
    rebuy: 1,
    payAgainGold: gold,
    payAgainMsg1: "续订立得GOLD钻礼券",
    payAgainMsg2: "TIME结束",
    payAgainTime: timeText(timeOn(dayOf(now) + 1, "0:00")),
    payAgainRemark: "礼券在支付后自动发放到您的账户。",
    payAgainList: [{ ...gift, content: String(gold), max: 1000, num: 1, type: 1 }],
  };
}

/** With what the expert has written for its holders. */
export function packDetail(pack: Pack, reader: Reader) {
  const payRoomId = reader.world.rooms.paidRoomOf(pack.expert.id);
  const row = { ...packRow(pack, reader), payRoomId };
  // The updates contain the full analysis, so this check has to come before they are built. Packs
  // that aren't held, and those of a type other than 1, get the plain row without a list.
  if (!row.open || pack.type !== 1) return row;
  const now = reader.world.now();
  const recent = reader.world.plans.by(pack.expert).slice(0, 8);
  // A plan can be dated later than now; the smaller of both times keeps an update from appearing
  // to come from the future.
  const updates = recent.map((plan) => ({
    content: `<p><strong>${plan.title}</strong></p>${analysisOf(plan, reader.world)}`,
    createTime: timeText(Math.min(plan.published, now)),
    isFold: false,
  }));
  return { ...row, list: updates };
}

/**
 * Shared by the rows of plans and packs. Ratios are text with one decimal, so 70 becomes "70.0",
 * and both stand beside the same count. A streak of 3 gives the tag "3连红", while 0 or 1 gives no
 * tag. Experts with an even id get 0 as csServiceId.
 */
function expertMembers(expert: Expert, { count, hits, returns, streak }: ExpertRecord) {
  return {
    expertId: expert.id,
    expertName: expert.name,
    expertLogo: portraitOf(expert),
    expertWinRatio: hits.toFixed(1),
    expertWinRatioN: String(count),
    expertBackRatio: returns.toFixed(1),
    expertBackRatioN: String(count),
    tagList: streak > 1 ? [`${streak}连红`] : [],
    csServiceId: Number(expert.id) % 2 ? Number(expert.id) : 0,
  };
}

/** What speaks most for this plan. */
const secondTagOf = ({ expert }: Plan, record: ExpertRecord): string =>
  record.hits >= 70 ? hitsText(record) : expert.style;

/** A match as plans name it. */
export function matchMembers(match: Match, sport: 1 | 2, now: number) {
  const { league, home, away } = match;
  // The members that both sports have in common; scores and status follow below, since their
  // sources differ.
  const common = {
    matchId: match.id,
    sportsId: sport,
    matchTime: match.time,
    jcMatchNo: match.lottery.jc,
    leagueId: league.id,
    leagueName: league.name,
    homeId: home.id,
    homeName: home.name,
    homeLogo: logoOf(home),
    homeRanking: String(match.placeOf(home)),
    guestId: away.id,
    guestName: away.name,
    guestLogo: logoOf(away),
    guestRanking: String(match.placeOf(away)),
  };
  // The sport picks the cast, and nothing checks it at run time: the caller must pass the sport
  // that the match really belongs to.
  if (sport === 1) {
    const row = footballRow(match as Match<FootballCourse>, now);
    // homeScore and guestScore repeat the scores of 90 minutes, and the status is turned into a
    // number here.
    return {
      ...common,
      status: Number(row.status),
      homeScore: row.homeScore90,
      homeScore90: row.homeScore90,
      homeScoreHalf: row.homeScoreHalf,
      guestScore: row.guestScore90,
      guestScore90: row.guestScore90,
      guestScoreHalf: row.guestScoreHalf,
    };
  }
  const row = basketballRow(match as Match<BasketballCourse>, now);
  // A missing score stays undefined; Number(undefined) would make it NaN.
  const points = (score: string | undefined) => (score === undefined ? undefined : Number(score));
  return {
    ...common,
    status: row.statusId,
    homeScore: points(row.homeScore),
    guestScore: points(row.awayScore),
  };
}

/**
 * Plays whose block goes out inside an array. Every other play sends the block as a plain object.
 */
const listedPlays = ["yp", "sp", "rqSpf", "dx", "lqRqSf", "lqDx"];

/** Who hasn't bought the plan sees what could be picked. */
function pickMembers(pick: Pick, isOpen: boolean, now: number) {
  const { bet, picks } = pick;
  const status = pickStatusAt(pick, now);
  // The result of a bet is marked in r once the pick is a hit or a miss, whether or not the reader
  // has the plan.
  const isDecided = status === PickStatus.hit || status === PickStatus.missed;
  // s is the place of an option among the picks, counted from 1. If picks holds 3 and then 1, the
  // options 3, 1 and 0 get 1, 2 and 0. For a reader without access every s is 0 and the line is
  // undefined, so the options show but not the choice.
  const block = {
    line: isOpen ? bet.line : undefined,
    status,
    list: bet.options.map((option) => ({
      ...option,
      s: isOpen ? picks.indexOf(option.i) + 1 : 0,
      r: Number(isDecided && option.i === bet.result),
    })),
  };
  // The block sits under a key named after the play, so the key differs from pick to pick.
  return {
    status,
    playTypeName: bet.name,
    [bet.play]: listedPlays.includes(bet.play) ? [block] : block,
  };
}
