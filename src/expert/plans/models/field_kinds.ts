import { anyAsText, listOf, type Schema } from "../../../core/json/schema.ts";

/** Read, but left out when the record is written: whoever gets it asks the backend for the present value. */
export const notWritten = <T>(schema: Schema<T>): Schema<T> => ({ ...schema, toJson: () => undefined });

/** What is said of an expert in a word or two, whatever the backend sends as a tag. */
export const tags: Schema<string[]> = {
  ...listOf(anyAsText),
  fromJson: (json) => [...new Set(listOf(anyAsText).fromJson(json))].filter((tag) => tag !== ""),
};
