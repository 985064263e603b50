/*
 * Takes a link apart into its kind and its query and carries it out. Invitations go to
 * inviteToLiveRoom; the other links end in openOutsideJump, which asks before it opens a foreign
 * web page. Links of another kind, alerts of another type and pushes whose payload isn't a JSON
 * map do nothing.
 */
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { inviteToLiveRoom } from "./live_room_invitation.tsx";
import { askAboutLink, openOutsideJump } from "./open_outside_jump.ts";
import { jumpPathOf, readPushPayload } from "./push_payload.ts";

const liveRoomAlert = "2";
const questionAlert = "4";

/** Follows a link into the app: "alert?type=2&liveId=5", "link?json=…" or, from a notification, "push?payload=…". */
export async function openOutsideLink(link: string): Promise<void> {
  // Only the first question mark separates. The others are put back, so "alert?type=4&path=/a?b"
  // keeps the path "/a?b".
  const [kind = "", ...rest] = link.split("?");
  // In Base64 a plus sign is one.
  const query = new URLSearchParams(rest.join("?").replaceAll("+", "%2B"));
  if (kind === "alert") return openAlert(query);
  if (kind === "link") return openOutsideJump(jumpIn(query.get("json") ?? ""), PageType.copy);
  const push = kind === "push" && tryDecodeJsonMap(query.get("payload") ?? "");
  if (push) return openTappedPush(push);
}

async function openTappedPush(push: unknown): Promise<void> {
  const { traceId, extras } = readPushPayload(push);
  const log = (message: string) =>
    AppLogger.info("PushColdStart", `[PCS][trace:${traceId || "unknown"}] ${message}`);
  // Extras can also be a bare path such as "/freePlan", which passes; only those without a path
  // stop here.
  if (jumpPathOf(extras) === "") return log("冷启动推送未找到合法 path，跳过跳转");
  log("准备自动处理冷启动推送 payload");
  await openOutsideJump(extras, PageType.push);
}

async function openAlert(query: URLSearchParams): Promise<void> {
  const type = query.get("type");
  if (type === liveRoomAlert) {
    const liveId = query.get("liveId") ?? "";
    if (liveId === "") return AppLogger.warning("Deeplink", "Deeplink缺少直播间ID");
    await inviteToLiveRoom({ liveId, salesId: query.get("salesId") ?? "" });
  }
  if (type !== questionAlert) return;
  // Title and content come from the link itself, so the note tells the user where they are from.
  // Empty ones fall back to the defaults.
  const agrees = await askAboutLink({
    note: "以下内容来自外部链接",
    title: query.get("title") || "提示",
    content: query.get("content") || "检测到跳转请求，是否现在前往?",
  });
  const path = query.get("path") ?? "";
  // Checked after the answer, so a link without a path still puts its question and then stays
  // where it is.
  if (!agrees || path === "") return;
  const args = tryDecodeJsonMap(query.get("params") ?? "") ?? {};
  // If the path is a foreign web address, a second question follows there, this time about the
  // host.
  await openOutsideJump(JSON.stringify({ path, arguments: args }), PageType.copy);
}

/** Base64 of UTF-8, perhaps percent-encoded once more. Empty when it can't be read. */
function jumpIn(json: string): string {
  try {
    // The query has been decoded once already, so "%253D" arrives as "%3D" and becomes "=" here.
    // Since atob gives one character per byte, the bytes are collected first and then read as
    // UTF-8; otherwise Chinese text would be garbled.
    const bytes = Uint8Array.from(atob(decodeURIComponent(json)), (character) => character.charCodeAt(0));
    // With fatal, broken UTF-8 throws and ends in the catch like a bad percent sign or bad Base64,
    // instead of yielding replacement characters.
    return new TextDecoder("utf-8", { fatal: true }).decode(bytes);
  } catch (error) {
    AppLogger.warning("Deeplink", "Deeplink json解析失败", undefined, error);
    return "";
  }
}
