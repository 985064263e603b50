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

/** The demo backend. Each feature adds its endpoints in a file of its own under `features/`. */
export class Backend {
  readonly endpoints = new Map<string, Endpoint>();

  on(path: string, endpoint: Endpoint): void {
    this.endpoints.set(path, endpoint);
  }
}
