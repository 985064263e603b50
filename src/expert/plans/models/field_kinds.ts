import type { Schema } from "../../../core/json/schema.ts";

/** Read, but left out when the record is written: whoever gets it asks the backend for the present value. */
export const notWritten = <T>(schema: Schema<T>): Schema<T> => ({ ...schema, toJson: () => undefined });
