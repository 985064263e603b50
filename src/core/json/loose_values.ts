import { type Schema, UnreadableJson } from "./schema.ts";

/** A whole number that may come as a text or with a fraction; null when it is none. */
export const looseInt: Schema<number | null> = {
  fromJson(json) {
    if (typeof json === "number") return Math.trunc(json);
    return typeof json === "string" && /^\s*[+-]?\d+\s*$/.test(json) ? Number(json) : null;
  },
  toJson: (value) => value,
};

/** The same for ids: 0 when there is none. */
export const looseId: Schema<number> = {
  fromJson: (json) => looseInt.fromJson(json) ?? 0,
  toJson: (value) => value,
};

/** For replies that say nothing when they are empty: one without data is a failure. */
export const required = <T>(schema: Schema<T>): Schema<T> => ({
  ...schema,
  fromJson(json) {
    if (json === undefined || json === null) throw new UnreadableJson("data", json);
    return schema.fromJson(json);
  },
});
