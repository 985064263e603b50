/*
 * Tests the way of a log from the logger to the backend: what a bundle contains and masks, when a
 * failed upload is repeated, who may start one and where the server's command is answered. The
 * network, the socket and, for the retries, the clock are replaced, while bundles are really
 * encrypted and compressed, so the first test has to undo both to read one.
 */
import { gunzipSync } from "node:zlib";
import { beforeEach, expect, test, vi } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { decryptEnvelope } from "../../core/crypto/aes_envelope.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend, refuse } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { Toasts } from "../../kit/toast.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { withoutSecrets } from "./log_bundle.ts";
import { LogUploadService } from "./log_upload_service.ts";

const url = "https://files.example.com/1";
const retryMs = 5 * 60 * 1_000;

// The token has a slash so that its plain and its percent-encoded form differ; a bundle has to
// mask both.
beforeEach(async () => {
  vi.stubGlobal("navigator", { userAgent: "a phone" });
  AppLogger.startAfterConsent();
  Session.token = "secret/token";
  Session.userId = "user12345678";
});

test("a bundle tells the makers what happened, and nobody's login or phone number", async () => {
  AppLogger.info("Test", "call 13800000002 with secret%2Ftoken");
  await AppLogger.flushToFile();
  const bundle = await LogUploadService.buildBundle("share sheet/1");
  // The space and the slash of the source have both become underscores; the ten digits are the
  // time in seconds.
  expect(bundle.name).toMatch(/^app_log_\d{10}_share_sheet_1\.slh\.gz$/);
  const envelope = gunzipSync(Buffer.from(await bundle.arrayBuffer())).toString();
  const text = await decryptEnvelope(JSON.parse(envelope));
  // The user's id stays readable: its eight digits are too few for the phone, identity and card
  // patterns.
  expect(text).toContain("userId: user12345678");
  expect(text.match(/call 138\*{4}0002 with \*{3}/g)).toHaveLength(2); // from the memory and from the file
  expect(text).not.toMatch(/secret|13800000002/);
});

// The last two rows differ by a check digit. Doubling every second digit from the right,
// 6222021234567894 adds up to 60 and is masked as a card; ending in 5 it gives 61 and stays. The
// 13-digit time is too short for a card and too long for a phone number.
test.each([
  ["我的号码13800000002", "我的号码138****0002"],
  ["138 0000 0002", "138****0002"],
  ["13800000002,13800000003", "138****0002,138****0003"],
  ["身份证11010519491231002X。", "身份证110105**********2X。"],
  ["卡号6222 0212 3456 7894", "卡号****7894"],
  ["id=6222021234567895 at 1767139200000", "id=6222021234567895 at 1767139200000"],
])("%j is sent as %j", (written, sent) => {
  expect(withoutSecrets(written, [])).toBe(sent);
});

test("an upload that fails is tried three times more, five minutes apart", async () => {
  // Only these two are faked; the other asynchronous work of building a bundle goes on in real
  // time.
  vi.useFakeTimers({ toFake: ["setTimeout", "Date"] });
  fakeBackend({ "/stat/app-base/eventTrack": () => accept() });
  const upload = vi.spyOn(AppNetwork, "uploadImages").mockResolvedValue(refuse("满了"));
  await LogUploadService.manualUpload("test");
  expect(Toasts.current?.text).toBe("上传失败，请稍后重试");
  for (let calls = 2; calls <= 4; calls++) {
    await vi.advanceTimersByTimeAsync(retryMs);
    // Advancing the clock merely starts the retry. Its upload comes after the bundle is built, so
    // the test has to wait for the call.
    await vi.waitFor(() => expect(upload).toHaveBeenCalledTimes(calls));
  }
  await vi.advanceTimersByTimeAsync(retryMs);
  expect(upload).toHaveBeenCalledTimes(4);
});

test("only users on the list may send their logs", async () => {
  const upload = vi.spyOn(AppNetwork, "uploadImages");
  // The list is checked before the user is asked, so no dialog needs an answer here.
  Container.find(AppConfigStore).logUsers = ["SOMEBODY"];
  await LogUploadService.confirmAndUpload("test");
  expect([Toasts.current?.text, upload.mock.calls.length]).toEqual(["当前账号未开放上传日志", 0]);
});

// A callback path wins over `ackType`, so the first row sends no frame. A path that doesn't begin
// with one slash and a word character gets no answer, and `ackType` may come as text.
test.each([
  [{ callbackApi: "/log/done", ackType: 7 }, ["/log/done"], 0],
  [{ callbackPath: "@evil.example.com/log" }, [], 0],
  [{ callbackPath: "//evil.example.com/log" }, [], 0],
  [{ ackType: "7" }, [], 1],
  [{}, [], 0],
])("the server's command %j is answered at %j", async (command, paths, frames) => {
  vi.spyOn(AppNetwork, "uploadImages").mockResolvedValue(accept([{ url }]));
  const send = vi.spyOn(AppSocketClient, "sendOrQueue").mockReturnValue();
  const calls = fakeBackend({ "/stat/app-base/eventTrack": () => accept(), "/log/done": () => accept() });
  await LogUploadService.onRemoteTrigger(command, { socketRequestId: "5" });
  // Each successful upload also reports an event, which is no answer to the server.
  const answers = calls.filter(([path]) => path !== "/stat/app-base/eventTrack");
  expect(answers).toEqual(paths.map((path) => [path, { requestId: "5", success: true, url }]));
  expect(send).toHaveBeenCalledTimes(frames);
});
