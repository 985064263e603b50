import type { User } from "../users.ts";
import { Dice } from "../world/dice.ts";
import { portraitOf } from "../world/pictures.ts";
import { idAfter, type Line, text } from "./chat_lines.ts";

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

const talk = [
  "今晚几点开球",
  "首发出来了吗",
  "这个角球防得太松了",
  "有人去现场吗",
  "客队体能不行了，最后二十分钟要出事",
  "[强] 稳住",
  "昨天那场看得我一夜没睡，点球大战踢到第九轮，门将自己上去罚进了，解说都喊破音了",
  "裁判这哨吹得我看不懂",
  "哈哈哈哈哈哈",
  "下半场换人换得好",
  "数据页的射门热图挺有意思",
  "周末一起看球不",
];

const minute = 60_000;

/** So many messages up to a few minutes ago. */
export function pastOf(group: Pick<Group, "id" | "members">, count: number): GroupMessage[] {
  const dice = new Dice("group", group.id);
  const writers = group.members.filter(({ id }) => Number(id) > 9002 && Number(id) < 10_000);
  let time = Date.now() - 7 * minute;
  const messages = Array.from({ length: count }, (): GroupMessage => {
    time -= dice.chance(0.7) ? dice.int(5, 90) * 1_000 : dice.int(5, 240) * minute;
    return { id: idAfter(0, time), time, sender: dice.pick(writers), mentions: [], ...text(dice.pick(talk)) };
  });
  return messages.reverse();
}

/** The groups of the first users; who else asks can join. */
export function firstGroups(users: readonly User[]): Group[] {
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
    return { ...made, members, messages: pastOf(made, past) };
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
