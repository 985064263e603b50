/*
 * Runs the lucky bags of live rooms, from the host's order to the collected prize. An order
 * creates a bag with a draw time and an end, and the room's chat hears of it at the start and
 * again at both moments. No status is stored: statusOf works it out from the clock whenever
 * somebody asks. Users join while the status is 1, their order of arrival decides who wins, and
 * winners collect once the draw has passed.
 */
import { addDays } from "date-fns";
import { Refusal } from "../answers.ts";
import type { Backend, Caller } from "../backend.ts";
import { giveCoupon } from "../books.ts";
import { libraryOf } from "../library.ts";
import { RoomMessageType } from "../room_chats.ts";
import { buy } from "../shop.ts";
import type { User } from "../users.ts";
import { findExpert } from "../world/experts.ts";
import { isOnSale, type Plan } from "../world/plans.ts";
import { planRow } from "./plan_rows.ts";
import { sellerOf } from "./plan_sales.ts";

interface Bag {
  id: number;
  roomId: number;
  /** 1 luck, 2 speed: there the first ones win at once. */
  type: 1 | 2;
  prize: "plan" | "coupon";
  needFocus: boolean;
  needMsg: string;
  prizes: number;
  /** Epoch milliseconds. */
  drawnAt: number;
  finishedAt: number;
  /**
   * Chosen when the bag is made; undefined when no priced plan is on sale.
   */
  plan: Plan | undefined;
  /** Who takes part, in the order in which they came. */
  joined: string[];
  /**
   * Ids of the users who have collected, so that a repeated request gives nothing twice.
   */
  received: Set<string>;
}

/** What a host orders. */
interface BagOrder extends Partial<Pick<Bag, "type" | "prize" | "needFocus" | "needMsg" | "prizes">> {
  roomId: number;
  /** To the draw. */
  seconds?: number;
}

/**
 * How long status 2 lasts after the draw.
 */
const finishMs = 60_000;
/**
 * Both the coupon shown in a bag and the one handed out are made from this, so they agree. The
 * seven days in the remark must match the end set in bagReceivePrize.
 */
const coupon = {
  gold: 8,
  least: 20,
  name: "直播间满减券",
  remark: "购买方案和套餐时可用，领取后7天内有效",
};

const bagTexts = {
  rule_title: "福袋活动规则",
  rule: [
    "1. 福袋由主播发放，在倒计时结束前完成全部任务即可参与，每个福袋每人参与一次。",
    "2. “好运”福袋在倒计时结束后抽奖；“拼手速”福袋先到先得，倒计时结束后领取。",
    "3. 中奖后请在活动结束前领取，逾期视为放弃。方案在“我的订单”中查看，优惠券在“我的优惠券”中查看。",
    "4. 离开直播间视为放弃抽奖资格。",
  ].join("\n"),
  toast: "参与成功，请留在直播间等待开奖",
};

/**
 * Lets bagIdIn, which stands outside luckyBagEndpoints, reach the bags of a given backend. Several
 * backends stay apart, and an entry doesn't keep its backend alive.
 */
const bagsOf = new WeakMap<Backend, Bag[]>();

/**
 * A bag ordered with 30 seconds has status 1 for those 30 seconds, 2 until second 90, and 3 from
 * then on. The moment of the draw itself already counts as 2.
 */
const statusOf = ({ drawnAt, finishedAt }: Bag): number =>
  Date.now() < drawnAt ? 1 : Date.now() < finishedAt ? 2 : 3;

/** The bag that is open in a room, or was just drawn; 0 without one. */
export const bagIdIn = (backend: Backend, roomId: number): number =>
  bagsOf.get(backend)?.findLast((bag) => bag.roomId === roomId && statusOf(bag) < 3)?.id ?? 0;

/** Prizes that the host of a live room lets its viewers draw. */
export function luckyBagEndpoints(backend: Backend): void {
  const bags: Bag[] = [];
  bagsOf.set(backend, bags);
  const { world } = backend;

  backend.configure(() => ({ app_start: [{ title: "live_tips", content: JSON.stringify(bagTexts) }] }));

  const tell = (bag: Bag) => {
    const { id, roomId, type } = bag;
    const message = JSON.stringify({ id, roomId, status: statusOf(bag), bagType: type });
    // Only the announcement of a bag that can still be joined is marked to be kept; the later two
    // are not.
    const isKept = statusOf(bag) === 1;
    backend.roomChats.say(roomId, { type: RoomMessageType.luckyBag, id: 0, message }, { isKept });
  };
  backend.control(
    "POST /demo/bag",
    '{"roomId": 901, "type": 2, "prize": "coupon", "seconds": 30, "prizes": 1, "needFocus": true, "needMsg": "加油"}: ' +
      "the host starts a lucky bag; type 1 is drawn, of type 2 the first ones win; the prize is a plan or a coupon",
    ({ roomId, seconds = 30, type = 1, prize = "plan", ...terms }: BagOrder) => {
      const room = world.rooms.find(roomId);
      const expert = findExpert(room?.expertId);
      if (!expert) throw new Error(`There is no room ${roomId}`);
      // Free plans are left out, as they would be no prize.
      const onSale = world.plans.published().filter((plan) => plan.price > 0 && isOnSale(plan, world.now()));
      // The draw follows the machine's clock, not the world's, which here only decides which plans
      // are on sale.
      const drawnAt = Date.now() + seconds * 1000;
      // Bags are never removed from the list, so its length gives unique ids from 1 upwards, and 0
      // stays free to mean no bag. The host's terms replace the defaults above them but can't
      // touch the times and lists set below them.
      const bag: Bag = {
        id: bags.length + 1,
        roomId,
        type,
        prize,
        needFocus: false,
        needMsg: "",
        prizes: 3,
        ...terms,
        drawnAt,
        finishedAt: drawnAt + finishMs,
        plan: onSale.find((plan) => plan.expert === expert) ?? onSale[0], // some hosts have none just now
        joined: [],
        received: new Set(),
      };
      bags.push(bag);
      tell(bag);
      // The same bag is told again at the draw and at the end; tell reads the status afresh each
      // time.
      backend.after(seconds * 1000, () => tell(bag));
      backend.after(seconds * 1000 + finishMs, () => tell(bag));
      return { id: bag.id };
    },
  );

  const find = (id: number) => {
    const bag = bags.find((other) => other.id === id);
    if (!bag) throw new Refusal(404, "福袋不存在");
    return bag;
  };
  const describe = (bag: Bag, caller: Caller) => {
    const user = backend.userOf(caller);
    // Rounded up, so the countdown shows 1 until the time has really come, and never less than 0.
    const secondsTo = (time: number) => Math.max(0, Math.ceil((time - Date.now()) / 1000));
    const reader = { user, world };
    const prizeType = bag.prize === "plan" ? 1 : 2;
    return {
      id: bag.id,
      roomId: bag.roomId,
      bagType: bag.type,
      status: statusOf(bag),
      prizeSecond: secondsTo(bag.drawnAt),
      finishSecond: secondsTo(bag.finishedAt),
      needFocus: Number(bag.needFocus),
      needMsg: bag.needMsg,
      prizeType,
      prizeId: 1,
      prizeList: [
        {
          id: 1,
          bagId: bag.id,
          prizeType,
          ...(bag.prize === "coupon"
            ? { coupon: couponMembers }
            : bag.plan && { plan: planRow(bag.plan, reader) }),
        },
      ],
      prizeNum: bag.prizes,
      joinNum: bag.joined.length,
      prizeNumShow: 1,
      joinNumShow: 1,
      join: Number(user !== null && bag.joined.includes(user.id)),
      prized: Number(user !== null && hasWon(bag, user)),
      received: Number(user !== null && bag.received.has(user.id)),
    };
  };

  backend.on("/plan/app-live/bagInfo", ({ bagId }, caller) => describe(find(bagId), caller));
  backend.on("/plan/app-live/bagJoin", ({ bagId }, caller) => {
    const user = backend.member(caller);
    const bag = find(bagId);
    if (statusOf(bag) !== 1) throw new Refusal(400, "来晚了，福袋已开奖");
    // Joining again changes nothing: the user keeps the first place in the queue, on which winning
    // depends.
    if (!bag.joined.includes(user.id)) bag.joined.push(user.id);
  });
  backend.on("/plan/app-live/bagReceivePrize", ({ bagId }, caller) => {
    const user = backend.member(caller);
    const bag = find(bagId);
    // The status needs its own check, because in a speed bag hasWon is true as soon as an early
    // user has joined.
    if (!hasWon(bag, user) || statusOf(bag) === 1) throw new Refusal(400, "没有可领取的奖品");
    if (bag.received.has(user.id)) return;
    bag.received.add(user.id);
    if (bag.prize === "plan" && bag.plan) givePlan(user, bag.plan);
    if (bag.prize === "coupon") giveCoupon(user, { ...coupon, end: addDays(Date.now(), 7).getTime() });
  });
}

/** The first ones win; in a luck bag that shows only at the draw. */
const hasWon = (bag: Bag, { id }: User): boolean =>
  bag.joined.slice(0, bag.prizes).includes(id) && (bag.type === 2 || statusOf(bag) > 1);

/** It stands among what the user has bought, for nothing. */
function givePlan(user: User, { id, expert, sport }: Plan): void {
  // Going through the shop at price 0 records the gift as a purchase; deliver is what adds the
  // plan to the user's library.
  buy(user, "plan", {
    price: 0,
    seller: sellerOf(expert),
    item: { planId: String(id), expertId: expert.id, planStatus: "0", sportsId: sport },
    deliver: () => libraryOf(user).plans.add(id),
  });
}

const couponMembers = {
  id: 1,
  name: coupon.name,
  guide: coupon.remark,
  type: 2,
  p1: String(coupon.gold),
  p2: String(coupon.least),
  conditionType: 0,
  conditionValue: "",
};
