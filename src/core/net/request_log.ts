import { AppLogger, type LogData } from "../log/app_logger.ts";
import { maskLogin } from "../log/mask_login.ts";
import type { TransportError } from "./text_request.ts";

/** What a live page asks for again and again; logged in short form. */
const pollingPaths = [
  "/plan/app-live/roomInstant",
  "/match/app-fb-do/matchCustom",
  "/basketball/app-bb-do/matchCustom",
];
const livePaths = "/plan/app-live/";

const previewLength = 1_200;
const fullLength = 20_000;

interface LoggedRequest {
  address: string;
  /** The real path, also of a call through the gateway. */
  businessPath: string;
  headers: Record<string, string>;
  body: string;
}

/** Writes down the calls worth knowing of: those of the live rooms, polling in short form, and failures. */
class RequestLogger {
  /** Switched on by the developer mode. */
  logsEverything = false;

  async follow<T>(request: LoggedRequest, send: () => Promise<T>): Promise<T> {
    const startedAt = Date.now();
    this.logStart(request);
    try {
      return await send();
    } catch (error) {
      this.logFailure(request, error as TransportError, Date.now() - startedAt);
      throw error;
    }
  }

  private logStart(request: LoggedRequest): void {
    const { isLogged, inFull, tag } = this.detailOf(request);
    if (!isLogged) return;
    const data = dataOf(request, inFull ? contentOf(request) : {});
    AppLogger.info(`${tag}.Request`, `HTTP Request POST ${data.url}`, data);
  }

  private logFailure(request: LoggedRequest, error: TransportError, durationMs: number): void {
    const { isLogged, inFull, tag } = this.detailOf(request);
    if (!isLogged) return;
    const data = dataOf(request, {
      ...(error.status !== null && { statusCode: error.status }),
      durationMs,
      ...(inFull && error.body !== null && previewOf("responseBody", error.body)),
    });
    AppLogger.error(`${tag}.Error`, `HTTP Error POST ${data.url}`, data, error);
  }

  private detailOf({ businessPath }: LoggedRequest) {
    const isPolling = pollingPaths.includes(businessPath);
    const inFull = this.logsEverything || (businessPath.startsWith(livePaths) && !isPolling);
    return { inFull, isLogged: inFull || isPolling, tag: inFull ? "Network" : "Network.Polling" };
  }
}

export const RequestLog = new RequestLogger();

const dataOf = ({ address, businessPath }: LoggedRequest, details: LogData): LogData => ({
  method: "POST",
  url: maskLogin(address),
  ...details,
  businessPath,
  polling: pollingPaths.includes(businessPath),
});

const contentOf = ({ address, headers, body }: LoggedRequest): LogData => ({
  headers: { ...headers, Authorization: "***" },
  query: Object.fromEntries(new URLSearchParams(maskLogin(address).split("?")[1])),
  ...previewOf("body", body),
});

/** The beginning of a long text, for reading, and as much of it as a log may hold. */
export function previewOf(prefix: string, content: string): LogData {
  const text = maskLogin(content);
  return {
    [`${prefix}Preview`]: text.length > previewLength ? `${text.slice(0, previewLength)}...` : text,
    [`${prefix}Full`]: text.slice(0, fullLength),
    truncated: text.length > previewLength,
    ...(text.length > fullLength && { fullTruncated: true }),
    [`${prefix}Length`]: text.length,
  };
}
