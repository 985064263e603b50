import { parseIntOrZero, type Schema } from "../../../core/json/schema.ts";

/** Read, but left out when the record is written: whoever gets it asks the backend for the present value. */
export const notWritten = <T>(schema: Schema<T>): Schema<T> => ({ ...schema, toJson: () => undefined });

/** A whole number out of any JSON value: 2.9 counts as 2, true as 1, what can't be read as 0. */
export function parseLooseInt(value: unknown): number {
  if (typeof value === "number") return Math.trunc(value);
  return typeof value === "boolean" ? Number(value) : parseIntOrZero(value);
}

export const looseInt: Schema<number> = { fromJson: parseLooseInt, toJson: (value) => value };
