import { once } from "./once.ts";

/**
 * Readers of the backend's JSON. A model is written once, as a `record` of fields, and is both the reader and the type:
 *
 *     export const TeamModel = record({ id: int, name: text, logo: renamed("logo_url", text) });
 *     export type TeamModel = Infer<typeof TeamModel>;
 *
 * The rule of this app: what is missing or null is empty, be it a member or a whole record, and null when it is
 * `optional`. A member of another type makes its record unreadable, and with it the reply, unless it is one of `rowsOf`.
 * A day of 2,000 matches is read again every few seconds, so a reader is plain code without any bookkeeping.
 */
export interface Schema<T> {
  /** Throws `UnreadableJson` when `json` can't be read. */
  fromJson(json: unknown): T;
  toJson(value: T): unknown;
  /** The member's name in the JSON when it isn't the field's. */
  key?: string;
  /** Another member that is read when the first is missing. */
  fallbackKey?: string;
}

export type Infer<S> = S extends Schema<infer T> ? T : never;

export class UnreadableJson extends Error {
  override name = "UnreadableJson";

  constructor(
    private readonly expected: string,
    private readonly found: unknown,
    private readonly path: readonly string[] = [],
  ) {
    const kind = Array.isArray(found) ? "a list" : found === null ? "null" : typeof found;
    super(`${path.join(".") || "the value"} is ${kind} instead of ${expected}`);
  }

  /** The same fault, seen from the record or list around it. */
  inside(member: string): UnreadableJson {
    return new UnreadableJson(this.expected, this.found, [member, ...this.path]);
  }
}

const same = (value: unknown): unknown => value;

const isMissing = (json: unknown): json is undefined | null => json === undefined || json === null;

/** A kind of field: `read` gets a value that is neither missing nor null. */
function field<T>(empty: T, read: (json: unknown) => T): Schema<T> {
  return { fromJson: (json) => (isMissing(json) ? empty : read(json)), toJson: same };
}

function expected(what: string, found: unknown): never {
  throw new UnreadableJson(what, found);
}

const readText = (json: unknown): string => (typeof json === "string" ? json : expected("a text", json));
const readInt = (json: unknown): number =>
  Number.isSafeInteger(json) ? (json as number) : expected("a whole number", json);
const readNumber = (json: unknown): number => (typeof json === "number" ? json : expected("a number", json));
const readBool = (json: unknown): boolean =>
  typeof json === "boolean" ? json : expected("true or false", json);
const readAsText = (json: unknown): string =>
  typeof json === "object" ? JSON.stringify(json) : String(json);

export const text: Schema<string> = field("", readText);
/** Above 2^53 a number has lost its last digits before it gets here: better no reply than the wrong id. */
export const int: Schema<number> = field(0, readInt);
export const decimal: Schema<number> = field(0, readNumber);
/** A number of which only the whole part counts. */
export const wholePart: Schema<number> = field(0, (json) => Math.trunc(readNumber(json)));
export const bool: Schema<boolean> = field(false, readBool);
/** Whatever stands there, as text: the backend writes some ids and numbers now as numbers, now as texts. */
export const anyAsText: Schema<string> = field("", readAsText);
/** A text or a number; empty for anything else. */
export const textOrNumber: Schema<string> = field("", (json) =>
  typeof json === "string" || typeof json === "number" ? String(json) : "",
);
/** A number that may come as text; 0 when it is none. */
export const anyAsDecimal: Schema<number> = field(0, (json) => Number.parseFloat(String(json)) || 0);
/** A whole number out of any value: 2.9 counts as 2, true as 1, what can't be read as 0. */
export const anyAsInt: Schema<number> = field(0, (json) =>
  typeof json === "number"
    ? Math.trunc(json)
    : typeof json === "boolean"
      ? Number(json)
      : parseIntOrZero(json),
);
/** The value as it came. */
export const anything: Schema<unknown> = { fromJson: (json) => json ?? null, toJson: same };
/** An object whose members nobody has named. */
export const jsonMap: Schema<Record<string, unknown>> = {
  fromJson: (json) => (isMissing(json) ? {} : isJsonMap(json) ? json : expected("an object", json)),
  toJson: same,
};

/** Keeps the difference between a missing member (null) and an empty one. */
export function optional<T>(schema: Schema<T>): Schema<T | null> {
  return {
    fromJson: (json) => (isMissing(json) ? null : schema.fromJson(json)),
    toJson: (value) => (value === null ? null : schema.toJson(value)),
  };
}

/** A field with a value of its own when the member is missing. */
export function withDefault<T>(schema: Schema<T>, value: T): Schema<T> {
  return {
    ...schema,
    fromJson: (json) => (isMissing(json) ? value : schema.fromJson(json)),
  };
}

/** A part of a reply that is empty when it can't be read, and doesn't take the others with it. */
export function emptyIfUnreadable<T>(schema: Schema<T>): Schema<T> {
  return {
    ...schema,
    fromJson(json) {
      try {
        return schema.fromJson(json);
      } catch (error) {
        if (error instanceof UnreadableJson) return schema.fromJson(null);
        throw error;
      }
    },
  };
}

/** A member that the backend sends and nothing reads yet: whatever stands there, it spoils nothing. */
export const unread = <T>(schema: Schema<T>): Schema<unknown> => emptyIfUnreadable(schema);

export function renamed<T>(key: string, schema: Schema<T>): Schema<T> {
  return { ...schema, key };
}

/** A field whose value may stand under another name. */
export function orMember<T>(fallbackKey: string, schema: Schema<T>): Schema<T> {
  return { ...schema, fallbackKey };
}

export function listOf<T>(schema: Schema<T>): Schema<T[]> {
  return {
    fromJson(json) {
      if (isMissing(json)) return [];
      if (!Array.isArray(json)) return expected("a list", json);
      return json.map((item, index) => readMember(schema, item, String(index)));
    },
    toJson: (values) => values.map((value) => schema.toJson(value)),
  };
}

let leftOut: UnreadableJson[] = [];

/** Why rows were left out since somebody has asked this for the last time. */
export function takeLeftOutRows(): readonly UnreadableJson[] {
  const rows = leftOut;
  leftOut = [];
  return rows;
}

/**
 * The rows of a list that people look through: one that can't be read is left out. A list of which nothing can be read
 * fails, and so does a `listOf` with a single odd item: it is for what is paid for, and for what its place explains.
 *
 * With `idOf` each row is there `once`: for things such as rooms, and not for what may be the same twice, such as messages.
 */
export function rowsOf<T>(schema: Schema<T>, idOf: (row: T) => string | number = () => 0): Schema<T[]> {
  return {
    ...listOf(schema),
    fromJson(json) {
      if (isMissing(json)) return [];
      if (!Array.isArray(json)) return expected("a list", json);
      const rows: T[] = [];
      const faults: UnreadableJson[] = [];
      const isNew = once(idOf);
      for (const [index, given] of json.entries()) {
        try {
          const row = readMember(schema, given ?? expected("a row", given), String(index));
          rows.push(isNew(row) ? row : expected("another row", given));
        } catch (error) {
          if (!(error instanceof UnreadableJson)) throw error;
          faults.push(error);
        }
      }
      if (rows.length === 0 && faults[0]) throw faults[0];
      leftOut.push(...faults);
      return rows;
    },
  };
}

/** The same for a part that the others can do without: none when nothing can be read, or when it is no list at all. */
export const rowsOrNone = <T>(schema: Schema<T>, idOf?: (row: T) => string | number): Schema<T[]> =>
  emptyIfUnreadable(rowsOf(schema, idOf));

type Fields = Record<string, Schema<unknown>>;
type RecordOf<F extends Fields> = { [K in keyof F]: Infer<F[K]> };

export interface RecordSchema<T> extends Schema<T> {
  readonly fields: Fields;
  /** The record that an empty JSON object gives, with some fields set: handy for new records and in tests. */
  create(values?: Partial<T>): T;
}

const membersOf = (fields: Fields) =>
  Object.entries(fields).map(([name, schema]) => ({
    name,
    key: schema.key ?? name,
    fallbackKey: schema.fallbackKey,
    schema,
  }));

export function record<F extends Fields>(fields: F): RecordSchema<RecordOf<F>> {
  type T = RecordOf<F>;
  const members = membersOf(fields);
  const fromJson = (given: unknown): T => {
    const json = given ?? {};
    if (!isJsonMap(json)) return expected("an object", json);
    const value: Record<string, unknown> = {};
    for (const { name, key, fallbackKey, schema } of members) {
      value[name] = readMember(schema, json[key] ?? (fallbackKey && json[fallbackKey]), key);
    }
    return value as T;
  };
  return {
    fields,
    fromJson,
    toJson: (value) =>
      Object.fromEntries(
        members.map(({ name, key, schema }) => [key, schema.toJson(value[name as keyof T])]),
      ),
    create: (values) => ({ ...fromJson({}), ...values }),
  };
}

/**
 * For records that come by the thousand: the JSON itself becomes the record, which takes a third of the time. Members with
 * another name stay beside the fields that are read from them.
 */
export function bulkRecord<F extends Fields>(fields: F): RecordSchema<RecordOf<F>> {
  const members = membersOf(fields);
  return {
    ...record(fields),
    fromJson(given) {
      const json = given ?? {};
      if (!isJsonMap(json)) return expected("an object", json);
      for (const { name, key, fallbackKey, schema } of members) {
        const value = readMember(schema, json[key] ?? (fallbackKey && json[fallbackKey]), key);
        if (value !== json[name]) json[name] = value;
      }
      return json as RecordOf<F>;
    },
  };
}

function readMember<T>(schema: Schema<T>, json: unknown, key: string): T {
  try {
    return schema.fromJson(json);
  } catch (error) {
    throw error instanceof UnreadableJson ? error.inside(key) : error;
  }
}

export function isJsonMap(value: unknown): value is Record<string, unknown> {
  return typeof value === "object" && value !== null && !Array.isArray(value);
}

/** A whole number as it is, or a text that reads as one; 0 for everything else, also for one too long to be exact. */
export function parseIntOrZero(value: unknown): number {
  const isWhole = typeof value === "number" || (typeof value === "string" && /^\s*[+-]?\d+\s*$/.test(value));
  return isWhole && Number.isSafeInteger(Number(value)) ? Number(value) : 0;
}
