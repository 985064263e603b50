import { createHash, randomUUID } from "node:crypto";
import { addDays } from "date-fns";
import { portraitOf } from "./world/pictures.ts";

export interface User {
  id: string;
  name: string;
  /** The address of a picture. */
  avatar: string;
  phone: string;
  /** 1 an ordinary user, 2 one who publishes plans. */
  type: number;
  /** Has used the app for long: features begin such a user's part with a past. */
  isRegular: boolean;
  /** 紫钻: given, and spent on offers of their own. */
  points: number;
  /** 0 none, else the level. */
  vipType: number;
  /** Epoch milliseconds. */
  vipEnd: number;
  realName: string;
  /** The identity card's number, with stars in its middle. */
  cardId: string;
  /** Whose invite code the user entered, and which sales agent looks after the user. */
  inviteCode: string;
  salesId: string;
  /** The WeChat account that signs in here. */
  weChat: WeChatAccount | null;
  /** What features keep of the user: see `userPart`. */
  parts: Record<string, unknown>;
}

export interface WeChatAccount {
  openId: string;
  name: string;
}

const newUser = {
  avatar: "",
  phone: "",
  type: 1,
  isRegular: false,
  points: 0,
  vipType: 0,
  vipEnd: 0,
  realName: "",
  cardId: "",
  inviteCode: "",
  salesId: "",
  weChat: null,
};

/**
 * What a feature keeps of each user: `const couponsOf = userPart("coupons", () => [] as Coupon[])`, then
 * `couponsOf(user).push(coupon)`. It outlives the process, so it is plain data, with sets and maps where they help,
 * and times in milliseconds.
 */
export function userPart<T>(name: string, begin: (user: User) => T): (user: User) => T {
  const known = new WeakSet<User>();
  return (user) => {
    if (!known.has(user)) user.parts[name] = completed(user.parts[name], begin(user));
    known.add(user);
    return user.parts[name] as T;
  };
}

/** A stored part may come from a day when the feature kept less. */
const completed = (stored: unknown, fresh: unknown) =>
  isRecord(stored) && isRecord(fresh) ? { ...fresh, ...stored } : (stored ?? fresh);

const isRecord = (value: unknown): value is object =>
  Object.prototype.toString.call(value) === "[object Object]";

/** What is remembered of all users between two starts. */
export interface UserRecords {
  users: User[];
  /** A token itself isn't kept, only its digest. */
  idOfToken: Map<string, string>;
  nextId: number;
}

/** The accounts of the demo and who is signed in. */
export class Users {
  readonly records: UserRecords;

  constructor(stored?: UserRecords) {
    this.records = stored ?? { users: [], idOfToken: new Map(), nextId: 1000001 };
    if (!stored) this.createFirstUsers();
  }

  private createFirstUsers(): void {
    this.create({
      name: "看球的老周",
      avatar: portraitOf({ id: 31 }),
      phone: "13800000001",
      isRegular: true,
      points: 560,
      vipType: 2,
      vipEnd: addDays(Date.now(), 20).getTime(),
      realName: "周建国",
      cardId: "110***********1234",
      weChat: { openId: "old_zhou", name: "老周" },
    });
    this.create({ name: "小林", phone: "13800000002", points: 20 });
    this.create({ name: "北城球评", phone: "13800000003", type: 2 });
  }

  create(values: Partial<User>): User {
    const id = String(this.records.nextId++);
    const user = { ...newUser, id, name: `用户${id}`, parts: {}, ...values };
    this.records.users.push(user);
    return user;
  }

  find(id: string): User | undefined {
    return this.findBy((user) => user.id === id);
  }

  findBy(matches: (user: User) => boolean): User | undefined {
    return this.records.users.find(matches);
  }

  withToken(token = ""): User | undefined {
    return this.find(this.records.idOfToken.get(digestOf(token)) ?? "");
  }

  /** Gives the token that stands for the user from now on. */
  signIn(user: User): string {
    const token = randomUUID();
    this.records.idOfToken.set(digestOf(token), user.id);
    return token;
  }

  /** The account is gone, and so is every login to it. */
  remove(user: User): void {
    this.records.users = this.records.users.filter((other) => other !== user);
  }
}

const digestOf = (token: string) => createHash("sha256").update(token).digest("hex");
