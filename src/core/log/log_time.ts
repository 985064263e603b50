import { lightFormat } from "date-fns";

/** "2025-03-01T20:15:00.123", in local time */
export const logTime = (date: Date): string => lightFormat(date, "yyyy-MM-dd'T'HH:mm:ss.SSS");
