import { logTime } from "../core/log/log_time.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { codeOf, type SocketFrame } from "./socket_types.ts";

const commandTypes = [10, 9001];
const commandWords = ["upload_log", "upload_logs", "request_log_upload", "request_logs_upload"];
const eventWords = ["upload_log", "request_log_upload"];

/** The server asks for this phone's logs in several ways. */
export function isLogUploadCommand({ type, cmd, command, action, event, eventName }: SocketFrame): boolean {
  return (
    commandTypes.includes(codeOf(type)) ||
    commandWords.includes(wordOf(cmd ?? command ?? action)) ||
    eventWords.includes(wordOf(event ?? eventName))
  );
}

/** Goes with the upload into its tracking report. */
export const passiveTriggerMeta = ({ requestId, traceId, id }: SocketFrame) => ({
  triggerType: "passive",
  socketRequestId: String(requestId ?? traceId ?? id ?? ""),
  socketReceivedAt: logTime(new Date()),
  socketReceivedRoute: AppRouter.currentRoute,
});

const wordOf = (value: unknown) =>
  String(value ?? "")
    .trim()
    .toLowerCase();
