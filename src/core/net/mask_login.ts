import { Session } from "../session.ts";

const secrets = /((?:token(?:Code)?|authorization|userId)[\\"]*\s*[=:]\s*[\\"]*)[^&#\s\\"',}]+/gi;

/** Puts three asterisks in the place of login tokens and the user's id, so that the text may be logged. */
export const maskLogin = (text: string): string =>
  withoutToken(text)
    .replace(secrets, "$1***")
    .replace(/[\w-]+/g, (word) => (word === Session.userId ? "***" : word));

/** The editors' addresses hold the token under any name, and escaped. */
const withoutToken = (text: string): string =>
  Session.token === ""
    ? text
    : text.replaceAll(Session.token, "***").replaceAll(encodeURIComponent(Session.token), "***");
