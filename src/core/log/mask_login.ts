import { Session } from "../session.ts";

const secrets = /((?:token(?:Code)?|authorization|userId)[\\"]*\s*[=:]\s*[\\"]*)[^&#\s\\"',}]+/gi;

/** Puts three asterisks in the place of login tokens and the user's id, so that the text may be logged. */
export const maskLogin = (text: string): string =>
  replaceToken(text, "***")
    .replace(secrets, "$1***")
    .replace(/[\w-]+/g, (word) => (word === Session.userId ? "***" : word));

/** Addresses hold the token under any name, and escaped. */
export const replaceToken = (text: string, by: string): string =>
  Session.token === ""
    ? text
    : text.replaceAll(encodeURIComponent(Session.token), by).replaceAll(Session.token, by);
