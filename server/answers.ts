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

/** What a browser gets at an address: a picture, a page, a video. It may ask for a part of it. */
export interface Content {
  /** 200 when nothing is said. */
  status?: number;
  type: string;
  body: string | Buffer;
}

export const drawing = (svg: string): Content => ({ type: "image/svg+xml", body: svg });
