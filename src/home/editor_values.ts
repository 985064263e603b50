import { looseInt } from "../core/json/loose_values.ts";
import { isJsonMap } from "../core/json/schema.ts";

// What editors write by hand: a number may come as a text, and what can't be read counts as missing.

export const mapOf = (value: unknown): Record<string, unknown> => (isJsonMap(value) ? value : {});

export const trimmedText = (value: unknown): string => String(value ?? "").trim();

export const intOr = (otherwise: number, value: unknown): number => looseInt.fromJson(value) ?? otherwise;

export const intWithin = (least: number, most: number, otherwise: number, value: unknown): number =>
  Math.min(Math.max(intOr(otherwise, value), least), most);

/** Each number once. */
export function intsOf(value: unknown): number[] {
  const ints = Array.isArray(value) ? value.map(looseInt.fromJson) : [];
  return [...new Set(ints.filter((int) => int !== null))];
}

/** Between two things: it may be 0. */
export function gapOr(otherwise: number, value: unknown): number {
  const given = numberOf(value);
  return given >= 0 ? given : otherwise;
}

export function sizeOr(otherwise: number, value: unknown): number {
  const given = numberOf(value);
  return given > 0 ? given : otherwise;
}

function numberOf(value: unknown): number {
  if (typeof value === "number") return value;
  const text = trimmedText(value);
  return text === "" ? Number.NaN : Number(text);
}
