import { Sockets } from "./protocol/sockets.ts";
import { type User, Users } from "./users.ts";

/** Who calls: the user behind the token, and the identity headers. */
export interface Caller {
  userId: string | null;
  headers: Record<string, string | undefined>;
}

/** Answers a call. What it returns becomes the data of a successful reply. */
// biome-ignore lint/suspicious/noExplicitAny: a call's data is whatever the app sent
export type Endpoint = (data: any, caller: Caller) => unknown;

/** Thrown by an endpoint to refuse a call: the reply gets this code, and the user sees the tip. */
export class Refusal extends Error {
  constructor(
    readonly code: number,
    readonly tip: string,
  ) {
    super(tip);
  }
}

/** What the app reads of every reply: code, message, tip and data. */
export interface Reply {
  c: number;
  m: string;
  t: string;
  d: unknown;
}

/** What a browser gets at an address: a picture, a page. */
export interface Content {
  type: string;
  body: string | Buffer;
}

/** Something that tests and developers can order by a plain request with a small JSON. */
export interface Control {
  /** The JSON it takes and what it does. */
  use: string;
  // biome-ignore lint/suspicious/noExplicitAny: each control reads an order of its own
  run: (order: any) => unknown;
}

/** Receiver of a push that reaches every connected app. */
export const everyone = Symbol("everyone");

/** The demo backend. Each feature adds its endpoints in a file of its own under `features/`. */
export class Backend {
  readonly endpoints = new Map<string, Endpoint>();
  readonly contents = new Map<string, (query: URLSearchParams) => Content>();
  readonly controls = new Map<string, Control>();
  readonly users = new Users();

  /** The install id behind a uuid: the app takes a new uuid at every logout, while its websocket keeps the old one. */
  private readonly installs = new Map<string, string>();
  private readonly userOfInstall = new Map<string, string | null>();

  constructor(private readonly sockets = new Sockets()) {}

  /** Answers the app's posts to a path, plain ones and encrypted ones. */
  on(path: string, endpoint: Endpoint): void {
    this.endpoints.set(path, endpoint);
  }

  /** Gives a browser something at an address. */
  serve(path: string, content: (query: URLSearchParams) => Content): void {
    this.contents.set(path, content);
  }

  /** Adds a control under its method and path, such as "POST /demo/reset"; `GET /demo` lists them all. */
  control(request: string, use: string, run: Control["run"]): void {
    this.controls.set(request, { use, run });
  }

  /** Sends a frame to the apps in which this user is signed in, or to everyone. */
  push(to: string | typeof everyone, frame: object): void {
    this.sockets.send(
      frame,
      (uuid) => to === everyone || this.userOfInstall.get(this.installOf(uuid)) === to,
    );
  }

  /** The user who calls; a stranger is refused. */
  member(caller: Caller): User {
    const user = caller.userId === null ? undefined : this.users.find(caller.userId);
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

  private installOf(uuid: string): string {
    return this.installs.get(uuid) ?? uuid;
  }
}
