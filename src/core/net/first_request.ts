import { Preferences } from "../../platform/preferences.ts";
import { requestText } from "./text_request.ts";

/**
 * What the app's first page asks for. The next start asks the same while the app's code is still on its way, and the page
 * gets the answer as soon as it is there.
 */
interface FirstRequest {
  address: string;
  body: string;
  /** They don't tell who asks: nothing secret is stored here. */
  headers: Record<string, string>;
}

const key = "first_request";
let asked: { request: string; answer: Promise<string> } | undefined;
let isFirst = false;

/** For the start of the app. */
export function repeatFirstRequest(): void {
  const request = Preferences.read(key);
  if (typeof request !== "string") return;
  const { address, ...options }: FirstRequest = JSON.parse(request);
  asked = { request, answer: requestText(address, { method: "POST", ...options }).catch(() => "") };
}

/** What `ask` asks for at once is the first request. */
export function asFirstRequest<T>(ask: () => T): T {
  isFirst = true;
  const reply = ask();
  isFirst = false;
  return reply;
}

/** The answer to the first request, if it has been asked for ahead; empty when none has come. */
export function takeFirstAnswer(request: FirstRequest): Promise<string> | undefined {
  if (!isFirst) return undefined;
  const text = JSON.stringify(request);
  const ahead = asked?.request === text ? asked.answer : undefined;
  asked = undefined;
  if (!ahead) Preferences.write(key, text);
  return ahead;
}
