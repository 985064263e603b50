import { int, type Schema, takeLeftOutRows, text, type UnreadableJson } from "../json/schema.ts";

/** What every call of the backend gives. `success` tells a failed call from an empty answer, and that there is data. */
export type ApiResponse<T> = Reply & ({ success: true; data: T } | { success: false; data: T | null });

interface Reply {
  code: number;
  message: string;
  /** The text for the user; `AppNetwork` has shown it already unless it was told not to. */
  tip: string;
  /** Why rows are missing that the backend has given: none when all could be read. */
  leftOut?: readonly UnreadableJson[];
  /** Something else has answered in the backend's place, such as a proxy. */
  isForeign?: boolean;
}

const successCode = 200;
/** Of JSON that isn't the backend's. */
const noCode = 0;
/** The backend doesn't know the login any more. */
export const expiredLoginCode = 401;
/** The user has to prove his name first. */
export const realNameCode = 1003;
const goneCode = 404;
/** The backend has too much to do, and does nothing of what it was asked. */
export const limitedCode = 429;
/** The client's own code for a reply that it could not read. */
export const unreadableCode = -999;

export const ApiResponse = {
  /** Throws `UnreadableJson` when a successful reply holds something else than the model. */
  fromEnvelope<T = unknown>(envelope: Record<string, unknown>, model?: Schema<T>): ApiResponse<T> {
    const code = int.fromJson(envelope.c);
    const reply = { code, message: text.fromJson(envelope.m), tip: text.fromJson(envelope.t) };
    const read = () => (model ? model.fromJson(envelope.d) : ((envelope.d ?? null) as T));
    takeLeftOutRows(); // of what was read before
    if (code === successCode) return { ...reply, success: true, data: read(), leftOut: takeLeftOutRows() };
    return { ...reply, success: false, data: envelope.d ? readable(read) : null };
  },

  /** For what needs no call. */
  of: <T>(data: T): ApiResponse<T> => ({ code: successCode, message: "", tip: "", success: true, data }),

  failed(code: number, message: string, tip = ""): ApiResponse<never> {
    return { code, message, tip, success: false, data: null };
  },

  /** The same answer with what `read` makes of its data. */
  map: <T, U>(reply: ApiResponse<T>, read: (data: T) => U): ApiResponse<U> =>
    reply.success ? { ...reply, data: read(reply.data) } : { ...reply, data: null },

  toLogMap: ({ code, message, tip, data }: ApiResponse<unknown>) => ({
    c: code,
    m: message,
    t: tip,
    d: data,
  }),
};

/** What comes with a refusal matters less than its code and its text for the user. */
function readable<T>(read: () => T): T | null {
  try {
    return read();
  } catch {
    return null;
  }
}

/** No readable answer has come: nobody knows whether the backend has done what it was asked to do. */
export const isOutcomeOpen = ({ success, code, tip, isForeign }: ApiResponse<unknown>): boolean =>
  !success &&
  (code < 0 ||
    (tip === "" && (code === noCode || (code >= 500 && code < 600))) ||
    (isForeign === true && code !== limitedCode));

/**
 * A load that fails so may work in a while: nobody has answered it, or the backend has said "not now", as in maintenance.
 * 500 with a tip is a refusal like others.
 */
export const isForLater = (reply: ApiResponse<unknown>): boolean =>
  isOutcomeOpen(reply) || reply.code === limitedCode || (reply.code > 500 && reply.code < 600);

/** What the call was about has been taken down: asking again would bring nothing either. */
export const isGone = ({ code, tip }: ApiResponse<unknown>): boolean => code === goneCode && tip !== "";

/** A plain call that was refused for this has already led the user to the real-name check. */
export const wantsRealName = ({ code, tip }: ApiResponse<unknown>): boolean =>
  code === realNameCode && tip === "";
