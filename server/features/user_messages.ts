import { subHours } from "date-fns";
import type { Backend } from "../backend.ts";
import { userMessageFrame } from "../frames.ts";
import { type User, userPart } from "../users.ts";
import { timeText } from "../world/days.ts";
import { experts } from "../world/experts.ts";
import { packsOf } from "../world/packs.ts";
import type { Plan } from "../world/plans.ts";
import { createWorld, type World } from "../world/world.ts";
import { issueWith } from "./plan_sheets.ts";

/** What the app tells a user. */
interface News {
  /** Its kind. */
  type2: number;
  title1: string;
  title2: string;
  /** What it is about: the id of a plan, a pack or a room. */
  relateData?: string;
  /** Of the expert whose room it is. */
  userId?: string;
  /** Where it leads, as a jump. */
  path?: string;
}

interface UserMessage extends News {
  id: number;
  time: number;
  read: number;
}

const pageSize = 20;
/** A live room has begun that the user has booked. */
export const liveStart = 211;

/** 1 what the app has to say, 2 news of what the user has subscribed to. */
const categoryOf = ({ type2 }: News): number => (type2 < 200 ? 1 : 2);

function newsOf(world: World): News[] {
  const expert = experts[0]!;
  const pack = packsOf(expert).find(({ type }) => type === 1)!;
  const plans = world.football.on(world.today - 1).flatMap(({ id }) => world.plans.about(id, 1));
  const plan = plans[0]!;
  const inSheet = plans.find(issueWith)!;
  const stateOf = world.rooms.liveStates();
  const host = experts.find(({ id }) => stateOf(id) === 2);
  const room = host && world.rooms.ofExpert(host.id);
  const aboutPack = { relateData: String(pack.id) };
  const aboutSheet = { relateData: String(issueWith(inSheet)) };
  const live = { relateData: String(room?.liveId ?? ""), userId: host?.id };
  const advice = "点击查看最新内容";
  return [
    { type2: 105, title1: "您有一张新的优惠券", title2: "购买任意方案可用，记得在到期前使用" },
    newsOfPlan(205, plan),
    { type2: 101, title1: "服务升级公告", title2: "本周日凌晨2点至4点升级，期间部分功能暂停使用" },
    { type2: 202, title1: `${expert.name}更新了${pack.title}`, title2: advice, ...aboutPack },
    { type2: 102, title1: "竞猜季开始了", title2: "三场全中，瓜分十万紫钻", path: '{"path":"/freePlan"}' },
    { type2: 201, title1: `${pack.title}即将到期`, title2: "续订后可继续查看更新", ...aboutPack },
    { type2: 203, title1: `${inSheet.expert.name}更新了计划单`, title2: advice, ...aboutSheet },
    { type2: 208, title1: `${host?.name ?? "专家"}开始直播了`, title2: room?.title ?? "", ...live },
    { type2: 103, title1: "新人福利已到账", title2: "三张优惠券已放入您的账户" },
    { type2: 104, title1: "会员续费成功", title2: "赠送的优惠券已到账" },
    { type2: 204, title1: "您的会员即将到期", title2: "续费后继续享受会员权益" },
    { type2: 206, title1: "决策工具已更新", title2: "新增葡超和荷甲的数据" },
    { type2: 207, title1: "决策工具即将到期", title2: "续订后可继续使用" },
    newsOfPlan(209, plan),
    { type2: liveStart, title1: `${host?.name ?? "专家"}开播了`, title2: room?.title ?? "", ...live },
  ];
}

/** What one is told once in some weeks. */
const rare = [101, 102, 103, 104, 201, 204, 207];

function past(): UserMessage[] {
  const world = createWorld();
  const plans = world.plans.published();
  const news = newsOf(world).filter(({ type2 }) => type2 !== liveStart);
  const often = news.filter(({ type2 }) => !rare.includes(type2));
  return Array.from({ length: 60 }, (_, index) => {
    const time = subHours(Date.now(), index * 7 + 1).getTime();
    const told = news[index] ?? often[index % often.length]!;
    const plan = plans.find(({ published }) => published <= time);
    const about = plan && [205, 209].includes(told.type2) ? newsOfPlan(told.type2, plan) : told;
    return { ...about, id: 60 - index, time, read: Number(index > 5) };
  });
}

const newsOfPlan = (type2: number, { id, expert, title }: Plan): News => ({
  type2,
  title1: `${expert.name}${type2 === 205 ? "发布了新方案" : "补充了方案"}`,
  title2: title,
  relateData: String(id),
});

const messagesOf = userPart("user_messages", ({ isRegular }) => ({ list: isRegular ? past() : [] }));

const rowOf = ({ time, ...message }: UserMessage) => ({
  ...message,
  type1: categoryOf(message),
  createTime: timeText(time),
});

/** What the user's record tells of them. */
export function unreadNewsOf(user: User) {
  const unread = messagesOf(user).list.filter(({ read }) => read === 0);
  const newest = unread[0] && rowOf(unread[0]);
  return {
    unReadMsg: unread.length,
    unReadNewMsg: newest && { ...newest, type: newest.type1, name: newest.title1, content: newest.title2 },
  };
}

export function userMessageEndpoints(backend: Backend): void {
  backend.on("/info/app-user-msg/home", (_, caller) => {
    const { list } = messagesOf(backend.member(caller));
    return [1, 2].flatMap((type1) => {
      const messages = list.filter((message) => categoryOf(message) === type1);
      const newest = messages[0];
      if (!newest) return [];
      const name = type1 === 1 ? "系统通知" : "订阅通知";
      const num = messages.filter(({ read }) => read === 0).length;
      return [{ type1, name, num, msgTitle: newest.title1, msgTime: timeText(newest.time), logo: "" }];
    });
  });
  backend.on("/info/app-user-msg/list", ({ maxId, type1 }, caller) =>
    messagesOf(backend.member(caller))
      .list.filter((message) => categoryOf(message) === type1 && (maxId === 0 || message.id < maxId))
      .slice(0, pageSize)
      .map(rowOf),
  );
  backend.on("/info/app-user-msg/read", ({ id, type }, caller) => {
    for (const message of messagesOf(backend.member(caller)).list)
      if (id === 0 ? type === undefined || categoryOf(message) === type : message.id === id) message.read = 1;
  });

  backend.control(
    "POST /demo/user_message",
    '{"type2": 205, "userId": "1000001", "title1": "…"}: tells a user something, or all of them: 101 to 105 are notices of ' +
      "the app, 201 to 209 and 211 news of what was subscribed to; 211 is a live room that has begun",
    ({ userId, type2 = 105, ...texts }: Partial<News>) => {
      const known = newsOf(backend.world).find((news) => news.type2 === type2);
      const news = { type2, title1: "", title2: "", ...known, ...texts };
      for (const user of backend.users.records.users)
        if (userId === undefined || user.id === userId) tell(backend, user, news);
    },
  );
}

export function tell(backend: Backend, user: User, news: News): void {
  const { list } = messagesOf(user);
  const message = { ...news, id: (list[0]?.id ?? 0) + 1, time: Date.now(), read: 0 };
  list.unshift(message);
  const createTime = Math.floor(message.time / 1_000);
  backend.push({ userId: user.id }, userMessageFrame({ ...rowOf(message), createTime }));
}
