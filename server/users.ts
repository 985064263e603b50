import { randomUUID } from "node:crypto";
import { addDays, format, subDays } from "date-fns";
import { Wallet } from "./wallet.ts";

export interface User {
  id: string;
  name: string;
  phone: string;
  /** 1 an ordinary user, 2 one who publishes plans. */
  type: number;
  wallet: Wallet;
  /** 紫钻: given, and spent on offers of their own. */
  points: number;
  /** 0 none, else the level. */
  vipType: number;
  vipEndTime: string;
  realName: string;
  /** The identity card's number, with stars in its middle. */
  cardId: string;
  /** Whose invite code the user entered, and which sales agent looks after the user. */
  inviteCode: string;
  salesId: string;
  /** The WeChat account that signs in here. */
  weChat: WeChatAccount | null;
}

export interface WeChatAccount {
  openId: string;
  name: string;
}

const newUser = {
  type: 1,
  points: 0,
  vipType: 0,
  vipEndTime: "",
  realName: "",
  cardId: "",
  inviteCode: "",
  salesId: "",
  weChat: null,
};

/** The accounts of the demo and who is signed in. */
export class Users {
  private readonly users = new Map<string, User>();
  private readonly idOfToken = new Map<string, string>();
  private nextId = 100001;

  constructor() {
    const today = new Date();
    const zhou = this.create({
      name: "看球的老周",
      phone: "13800000001",
      points: 560,
      vipType: 2,
      vipEndTime: format(addDays(today, 20), "yyyy-MM-dd HH:mm:ss"),
      realName: "周建国",
      cardId: "110***********1234",
      weChat: { openId: "old_zhou", name: "老周" },
    });
    zhou.wallet.book(1000, "充值", "微信支付", subDays(today, 70));
    zhou.wallet.book(-188, "购买套餐", "钻支付", subDays(today, 40));
    zhou.wallet.book(500, "充值", "支付宝", subDays(today, 12));
    zhou.wallet.book(-23.5, "购买方案", "钻支付", subDays(today, 3));
    const lin = this.create({ name: "小林", phone: "13800000002", points: 20 });
    lin.wallet.book(6, "充值", "微信支付", subDays(today, 1));
    this.create({ name: "北城球评", phone: "13800000003", type: 2 });
  }

  create(values: Partial<User>): User {
    const id = String(this.nextId++);
    const user = { ...newUser, id, name: `用户${id}`, phone: "", wallet: new Wallet(), ...values };
    this.users.set(id, user);
    return user;
  }

  find(id: string): User | undefined {
    return this.users.get(id);
  }

  findBy(matches: (user: User) => boolean): User | undefined {
    return [...this.users.values()].find(matches);
  }

  withToken(token = ""): User | undefined {
    return this.users.get(this.idOfToken.get(token) ?? "");
  }

  /** Gives the token that stands for the user from now on. */
  signIn(user: User): string {
    const token = randomUUID();
    this.idOfToken.set(token, user.id);
    return token;
  }

  /** The account is gone, and so is every login to it. */
  remove(user: User): void {
    this.users.delete(user.id);
  }
}
