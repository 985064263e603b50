import { int, type Schema, text } from "../json/schema.ts";

/** What every call of the backend gives. `success` tells a failed call from an empty answer. */
export interface ApiResponse<T> {
  code: number;
  message: string;
  /** The text for the user; `AppNetwork` has shown it already unless it was told not to. */
  tip: string;
  success: boolean;
  data: T | null;
}

const successCode = 200;
/** The client's own code for a reply that it could not read. */
export const unreadableCode = -999;

export const ApiResponse = {
  /** Throws `UnreadableJson` when a successful reply holds something else than the model. */
  fromEnvelope<T = unknown>(envelope: Record<string, unknown>, model?: Schema<T>): ApiResponse<T> {
    const code = int.fromJson(envelope.c);
    const success = code === successCode;
    return {
      code,
      message: text.fromJson(envelope.m),
      tip: text.fromJson(envelope.t),
      success,
      data: readData(envelope.d ?? null, success, model),
    };
  },

  failed(code: number, message: string, tip = ""): ApiResponse<never> {
    return { code, message, tip, success: false, data: null };
  },

  toLogMap: ({ code, message, tip, data }: ApiResponse<unknown>) => ({
    c: code,
    m: message,
    t: tip,
    d: data,
  }),
};

function readData<T>(data: unknown, success: boolean, model?: Schema<T>): T | null {
  if (data === null || !model) return data as T | null;
  try {
    return model.fromJson(data);
  } catch (error) {
    if (success) throw error;
    return null; // what comes with a refusal matters less than its code and its text for the user
  }
}

/** No readable answer has come: nobody knows whether the backend has done what it was asked to do. */
export const isOutcomeOpen = ({ success, code, tip }: ApiResponse<unknown>): boolean =>
  !success && (code < 0 || (code >= 500 && tip === ""));
