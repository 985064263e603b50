import { type Content, Refusal, type Reply } from "./answers.ts";
import { Sockets } from "./protocol/sockets.ts";
import { RoomChats } from "./room_chats.ts";
import type { FindOffer, SaleKind } from "./shop.ts";
import { LiveStreams } from "./streams/live_streams.ts";
import { type User, type UserRecords, Users } from "./users.ts";
import { createWorld, type World } from "./world/world.ts";

/** Who calls: the user behind the token, and the identity headers. */
export interface Caller {
  userId: string | null;
  headers: Record<string, string | undefined>;
}

/** Answers a call. What it returns becomes the data of a successful reply. */
// biome-ignore lint/suspicious/noExplicitAny: a call's data is whatever the app sent
export type Endpoint = (data: any, caller: Caller) => unknown;

/** An entry of a configuration list. What a member means depends on the list. */
export interface ConfigEntry {
  /** The entry's key or kind. */
  button?: string;
  title?: string;
  content?: string;
  extInfo?: string;
  imgUrl?: string;
  /** Where a tap leads: a path with arguments as JSON, or an address. */
  href?: string;
  needLogin?: number;
  classId?: string;
}

type ConfigLists = Record<string, ConfigEntry[]>;

/** Something that tests and developers can order by a plain request with a small JSON. */
interface Control {
  /** The JSON it takes and what it does. */
  use: string;
  // biome-ignore lint/suspicious/noExplicitAny: each control reads an order of its own
  run: (order: any) => unknown;
}

/** Who gets a push: every connected app, those of a user, or those in a live room. */
export type Audience = "everyone" | { userId: string } | { roomId: number | string };

export interface BackendParts {
  sockets?: Sockets;
  /** Those of an earlier start. */
  users?: UserRecords;
  world?: World;
}

/** The demo backend. Each feature adds its endpoints in a file of its own under `features/`. */
export class Backend {
  readonly endpoints = new Map<string, Endpoint>();
  readonly contents = new Map<string, (query: URLSearchParams) => Content>();
  readonly controls = new Map<string, Control>();
  readonly offers = new Map<SaleKind, FindOffer>();
  readonly users: Users;
  readonly world: World;
  readonly streams = new LiveStreams();
  readonly roomChats = new RoomChats(this);

  /** The install id behind a uuid: the app takes a new uuid at every logout, while its websocket keeps the old one. */
  private readonly installs = new Map<string, string>();
  private readonly userOfInstall = new Map<string, string | null>();

  private readonly timers = new Set<NodeJS.Timeout>();
  private readonly configs: ((origin: string) => ConfigLists)[] = [];
  private readonly sockets: Sockets;

  constructor({ sockets, users, world }: BackendParts = {}) {
    this.sockets = sockets ?? new Sockets();
    this.users = new Users(users);
    this.world = world ?? createWorld();
  }

  /** Answers the app's posts to a path, plain ones and encrypted ones. */
  on(path: string, endpoint: Endpoint): void {
    addOnce(this.endpoints, path, endpoint);
  }

  /** Gives a browser something at an address. */
  serve(path: string, content: (query: URLSearchParams) => Content): void {
    addOnce(this.contents, path, content);
  }

  /** Puts something on sale: orders, payments, coupons and the wallet's records then take care of themselves. */
  sell(kind: SaleKind, findOffer: FindOffer): void {
    addOnce(this.offers, kind, findOffer);
  }

  /** Adds entries to the lists that the app asks for by id. `origin` is the backend's address as the app reaches it. */
  configure(lists: (origin: string) => ConfigLists): void {
    this.configs.push(lists);
  }

  configList(id: string, origin: string): ConfigEntry[] {
    return this.configs.flatMap((lists) => lists(origin)[id] ?? []);
  }

  /** Adds a control under its method and path, such as "POST /demo/reset"; `GET /demo` lists them all. */
  control(request: string, use: string, run: Control["run"]): void {
    addOnce(this.controls, request, { use, run });
  }

  push(to: Audience, frame: object): void {
    this.sockets.send(frame, ({ uuid, roomId }) => {
      if (to === "everyone") return true;
      if ("roomId" in to) return roomId === String(to.roomId);
      return this.userOfInstall.get(this.installOf(uuid)) === to.userId;
    });
  }

  /** The caller's phone is in this live room from now on, and gets what is pushed there. */
  enterRoom(caller: Caller, roomId: number | string): void {
    for (const app of this.appsOf(caller)) app.roomId = String(roomId);
  }

  /** Who is in another room already stays there. */
  leaveRoom(caller: Caller, roomId: number | string): void {
    for (const app of this.appsOf(caller)) if (app.roomId === String(roomId)) app.roomId = undefined;
  }

  /** The live rooms in which somebody is. */
  enteredRooms(): Set<number> {
    return new Set(this.sockets.connected(({ roomId }) => !!roomId).map(({ roomId }) => Number(roomId)));
  }

  /** Does something later by itself, unless the demo is reset before. */
  after(ms: number, run: () => void): void {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      try {
        run();
      } catch (error) {
        console.error("Demo backend, what was planned:", error);
      }
    }, ms + 1); // a timer may ring a millisecond early
    this.timers.add(timer.unref());
  }

  /** Another one takes its place. */
  close(): void {
    for (const timer of this.timers) clearTimeout(timer);
  }

  /** The user who calls; null for a stranger. */
  userOf({ userId }: Caller): User | null {
    return (userId !== null && this.users.find(userId)) || null;
  }

  /** The user who calls; a stranger is refused. */
  member(caller: Caller): User {
    const user = this.userOf(caller);
    if (!user) throw new Refusal(401, caller.headers.authorization ? "登录已失效，请重新登录" : "请先登录");
    return user;
  }

  async answer(path: string, data: unknown, headers: Caller["headers"]): Promise<Reply> {
    try {
      const endpoint = this.endpoints.get(path);
      if (!endpoint) throw new Refusal(404, `演示后端没有这个接口：${path}`);
      return { c: 200, m: "", t: "", d: (await endpoint(data, this.recognise(headers))) ?? null };
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return { c: error.code, m: error.tip, t: error.tip, d: null };
    }
  }

  private recognise(headers: Caller["headers"]): Caller {
    const userId = this.users.withToken(headers.authorization)?.id ?? null;
    const { uuid, slhid } = headers;
    if (uuid && slhid) this.installs.set(uuid, slhid);
    if (uuid) this.userOfInstall.set(this.installOf(uuid), userId);
    return { userId, headers };
  }

  private appsOf({ headers: { uuid = "" } }: Caller) {
    const install = this.installOf(uuid);
    return this.sockets.connected((app) => this.installOf(app.uuid) === install);
  }

  private installOf(uuid: string): string {
    return this.installs.get(uuid) ?? uuid;
  }
}

function addOnce<K extends string, T>(registered: Map<K, T>, path: K, value: T): void {
  if (registered.has(path)) throw new Error(`${path} is registered twice`);
  registered.set(path, value);
}
