import { isJsonMap } from "../json/schema.ts";

type Arguments = Record<string, unknown>;

/** The arguments of pages that the app itself has put together. All others come from a text that anybody may have written. */
const own = new WeakSet<object>();

export function markOwn<T>(args: T): T {
  if (isJsonMap(args)) own.add(args);
  return args;
}

export const areOwn = (args: unknown): boolean => isJsonMap(args) && own.has(args);

/** What goes along with a purchase, or is meant for the web page that opens: a map of plain values. */
const companions: readonly string[] = ["buyParam", "buyParams", "tj", "parameters", "webParams"];

const isPlain = (value: unknown): boolean => typeof value !== "object" || value === null;

/** From outside a page gets plain values: whole records, which it would show as they are, come from the app alone. */
export function plainArguments(args: Arguments): Arguments {
  const isTaken = ([name, value]: [string, unknown]) =>
    isPlain(value) || (companions.includes(name) && isJsonMap(value) && Object.values(value).every(isPlain));
  return Object.fromEntries(Object.entries(args).filter(isTaken));
}
