import type { User } from "../users.ts";
import { timeText } from "../world/days.ts";
import { Dice } from "../world/dice.ts";
import { portraitOf } from "../world/pictures.ts";
import { whenText } from "../world/stories.ts";
import { remarkOn } from "../world/talk.ts";
import type { World } from "../world/world.ts";
import { idAfter, type Line, LineType } from "./chat_lines.ts";

/** What somebody is in a group; codes of the protocol. */
export const Role = { system: 0, staff: 1, member: 2, manager: 3, owner: 4 } as const;
export type Role = (typeof Role)[keyof typeof Role];

export interface Member {
  id: string;
  name: string;
  avatar: string;
  role: Role;
  isMuted?: boolean;
}

export interface GroupMessage extends Line {
  id: number;
  time: number;
  sender: Member;
  /** The members who are mentioned, or everybody. */
  mentions: string[] | "everybody";
  tag?: number;
  isRecalled?: boolean;
}

export interface Group {
  id: number;
  name: string;
  notice: string;
  most: number;
  members: Member[];
  /** The oldest first. */
  messages: GroupMessage[];
  isMuted?: boolean;
  isDisbanded?: boolean;
  /** Who asks to join waits for the owner. */
  needsApproval?: boolean;
}

export const system: Member = { id: "", name: "", avatar: "", role: Role.system };

export const memberOf = (user: User, role: Role = Role.member): Member => ({
  id: user.id,
  name: user.name,
  avatar: user.avatar,
  role,
});

const person = (id: number, name: string, role: Role = Role.member): Member => ({
  id: String(id),
  name,
  avatar: portraitOf({ id, name }),
  role,
});

const owner = person(9001, "球迷会小澜", Role.owner);
const staff = person(9002, "客服阿宁", Role.staff);
const manager = person(9003, "老钱", Role.manager);
const fans = "石门一路的老球迷 蓝桥少年 小葵 阿坤 只看下半场 大鹏 Momo 南看台18排 加时赛 守门员的妈妈"
  .split(" ")
  .map((name, index) => person(9010 + index, name));

const minute = 60_000;
const hour = 60 * minute;

/** What one may write whatever is played, at whatever hour. */
const smallTalk = [
  "周末一起看球不",
  "哈哈哈哈哈哈",
  "昨天看球看到两点，今天开会差点睡着",
  "有人去现场吗",
  "👍",
  "我家电视又卡了",
  "在地铁上，谁报一下比分",
  "新来的朋友先看群公告",
  "刚下班，错过什么了",
  "点了烧烤，就等开球",
  "老婆说再看球就把电视卖了",
  "这个解说还行",
  "谁有多的球票",
  "群里有踢野球的吗，周日缺个门将",
  "🍺",
  "别剧透，我看回放",
  "手机快没电了",
  "专家榜今天又换人了",
];

/** What a group talks about; the others talk about all leagues that everybody follows. */
const subjects: Record<number, string[]> = { 501: ["英超"], 504: ["NBA", "CBA"] };
const announcements = 503;

/** What somebody wrote at some time: mostly about a match that was on then, or that everybody waited for. */
function talkAt(world: World, groupId: number, time: number, turn: number): string {
  const about = subjects[groupId];
  const matchesAround = (before: number, after: number) =>
    world
      .startingBetween(time - before * hour, time + after * hour, time)
      .filter(({ league }) => (about ? about.includes(league.name) : league.hot));
  if (groupId === announcements) {
    const next = matchesAround(0, 24);
    if (next.length === 0) return "今天没有重点比赛，大家早点休息。";
    const { league, home, away, start } = next[turn % next.length]!;
    return `【开赛提醒】${league.name} ${home.name}对${away.name}，${whenText(start, time)}${timeText(start, "HH:mm")}开始`;
  }
  const dice = new Dice("talk", groupId, time);
  const around = [matchesAround(3, 1), matchesAround(36, 24)].find(({ length }) => length > 0);
  if (!around || dice.chance(0.2)) return smallTalk[turn % smallTalk.length]!;
  // For a while everybody talks about the same one.
  const match = new Dice("subject", groupId, Math.floor(time / hour)).pick(around);
  return remarkOn(match, time, dice, turn);
}

/** So many messages up to a few minutes ago. */
export function pastOf(world: World, group: Pick<Group, "id" | "members">, count: number): GroupMessage[] {
  const dice = new Dice("group", group.id);
  const isWriter = ({ id, role }: Member) =>
    Number(id) > 9002 && Number(id) < 10_000 && (group.id !== announcements || role === Role.manager);
  const writers = group.members.filter(isWriter);
  let time = Date.now() - 7 * minute;
  const messages = Array.from({ length: count }, (_, index): GroupMessage => {
    time -= dice.chance(0.7) ? dice.int(5, 90) * 1_000 : dice.int(5, 240) * minute;
    const at = time;
    let content: string | undefined;
    return {
      id: idAfter(0, at),
      time: at,
      sender: dice.pick(writers),
      mentions: [],
      type: LineType.text,
      // Worked out for who reads it: a start would have to wait for the matches of weeks.
      get content() {
        content ??= talkAt(world, group.id, at, index);
        return content;
      },
    };
  });
  return messages.reverse();
}

/** The groups of the first users; who else asks can join. */
export function firstGroups(users: readonly User[], world: World): Group[] {
  const group = (id: number, name: string, values: Partial<Group> & { past: number }): Group => {
    const { past, ...others } = values;
    const made: Group = {
      id,
      name,
      notice: "",
      most: 200,
      members: [owner, ...fans],
      messages: [],
      ...others,
    };
    // Who is muted in one group may still write in the others.
    const members = made.members.map((member) => ({ ...member }));
    return { ...made, members, messages: pastOf(world, made, past) };
  };
  const known = users.slice(0, 2).map((user) => memberOf(user));
  return [
    group(501, "英超老球迷看球群", {
      notice: "欢迎来到英超老球迷看球群！请文明聊球，不发广告，不晒单；周六晚八点有抽奖，记得准时来。",
      members: [owner, staff, manager, ...known, ...fans],
      past: 650,
    }),
    group(502, "周末现场观赛", { members: [owner, ...known, ...fans.slice(0, 4)], past: 30 }),
    group(503, "赛事公告", { isMuted: true, members: [owner, manager, ...known, ...fans], past: 8 }),
    group(504, "篮球夜话", { past: 40 }),
    group(505, "专家面对面", { needsApproval: true, past: 20 }),
    group(506, "开幕式小组", { most: 11, past: 5 }),
    group(507, "上赛季竞猜", { isDisbanded: true, past: 5 }),
  ];
}
