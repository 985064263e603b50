/*
 * Tests the way of a picture from the phone to the backend through `PhotoUtil`, with the picker,
 * the editor and the upload replaced. `pick` runs the whole path and gives what the caller would
 * receive, `sent` what was uploaded, and the toasts show what the user was told. The cases cover
 * compression, removal of private data, missing app files, an expired login and failures.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../core/navigation/app_router.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { ApiResponse, expiredLoginCode } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { accept, unreachable } from "../core/testing/fake_backend.ts";
import { renewApp } from "../kit/late_files.ts";
import { Toasts } from "../kit/toast.ts";
import { MissingWorker } from "../platform/ask_worker.ts";
import { Photos } from "../platform/photos.ts";
import { PictureEditor } from "../platform/picture_editor.ts";
import { dismissLoadingOverlay } from "../ui/overlay/loading_overlay.tsx";
import { compressForUpload, PhotoUtil } from "./photo_util.tsx";

/**
 * The bytes are zeros, because only the size matters to these tests.
 */
const pictureOf = (bytes: number, name = "a.png") => new File([new Uint8Array(bytes)], name);
/** The sizes that the phone's compression gives, one pass after the other. */
let compressed: number[];

beforeEach(() => {
  // Each pass takes one size from the front; a test that expects a second pass has to set two.
  compressed = [100];
  // Two addresses come back, so the tests also show that the first one is used.
  vi.spyOn(AppNetwork, "uploadImages").mockResolvedValue(accept([{ url: "/a.png" }, { url: "/b.png" }]));
  vi.spyOn(Toasts, "show").mockReturnValue();
  vi.spyOn(PictureEditor, "edit").mockImplementation(async () => pictureOf(compressed.shift()!));
  vi.spyOn(PictureEditor, "measure").mockResolvedValue({ width: 30, height: 40 });
});

/**
 * Gives the picture handed to the callback, or undefined when the callback never ran.
 */
async function pick(file: File | null) {
  vi.spyOn(Photos, "pick").mockResolvedValue(file);
  const onUploaded = vi.fn();
  await PhotoUtil.pickAndUpload(onUploaded);
  return onUploaded.mock.lastCall?.[0];
}

const sent = () => vi.mocked(AppNetwork.uploadImages).mock.lastCall![0].get("files") as File;

test("a small picture is uploaded as it is, a large one compressed", async () => {
  // 204,800 bytes is the largest size that may go unchanged; one byte more, below, brings
  // compression and the ending .jpg.
  const file = pictureOf(204_800);
  expect(await pick(file)).toEqual({ url: "/a.png", width: 30, height: 40, file });
  expect([sent().name, sent().size, vi.mocked(PictureEditor.edit).mock.calls.length]).toEqual([
    "a.png",
    204_800,
    0,
  ]);
  await pick(pictureOf(204_801));
  expect([sent().name, sent().size]).toEqual(["a.jpg", 100]);
});

test("a small photograph doesn't tell where it was taken", async () => {
  // Small enough to go unchanged, but the word Exif in its bytes sends it through the editor,
  // whose output replaces the original bytes.
  await pick(new File(["\xff\xd8 Exif\0\0 N 31°13'"], "home.jpg"));
  expect(await sent().text()).not.toContain("31°");
});

test("what is still too large after the first pass is compressed in proportion", async () => {
  // The first result is twice the limit, so the share is 204,800 / 409,600 = 0.5: side 512 and
  // quality 42.5, rounded to 43. The second result is still above the limit and is taken all the
  // same.
  compressed = [409_600, 300_000];
  expect((await compressForUpload(pictureOf(1))).size).toBe(300_000);
  expect(vi.mocked(PictureEditor.edit).mock.calls.map(([, edit]) => edit)).toEqual([
    { type: "image/jpeg", quality: 85, maxWidth: 1024, maxHeight: 1024 },
    { type: "image/jpeg", quality: 43, maxWidth: 512, maxHeight: 512 },
  ]);
});

test("a release that has taken away what reads pictures is loaded when the second one can't be sent", async () => {
  const renewed = vi.fn(async () => {});
  // Stands in for the renewal of the app, so the test can see when it is asked for: the first
  // failure only shows a message, the second one renews.
  const renewing = renewApp.fill(renewed);
  vi.mocked(PictureEditor.measure).mockRejectedValue(new MissingWorker());
  await pick(pictureOf(1));
  expect(Toasts.show).toHaveBeenLastCalledWith("加载失败", undefined);
  expect(renewed).not.toHaveBeenCalled();
  await pick(pictureOf(1));
  expect(renewed).toHaveBeenCalled();
  renewing.dispose();
});

test("a picture whose upload finds the login expired is sent after the next one, unless somebody else signs in", async () => {
  const page = { name: "/chat", kind: "page" as const, render: () => null };
  // Does what an expired login does to an upload: the session is marked as refused, and the reply
  // fails.
  const expire = async () => {
    Session.noteRefused(Session.token);
    return ApiResponse.failed(expiredLoginCode, "");
  };
  let onLogin = () => {};
  const login = Session.askForLogin.fill(async () => {
    Session.token = "new";
    onLogin();
    return true;
  });
  AppRouter.stack.reset(page);
  Session.token = "old";
  // Only the first upload expires. The loop then asks for a login and sends the same file again,
  // without a second pick.
  vi.mocked(AppNetwork.uploadImages).mockImplementationOnce(expire);
  expect((await pick(pictureOf(1)))?.url).toBe("/a.png");

  Session.noteRefused(Session.token);
  // The session has expired before this upload, so the login comes first. Resetting the stack
  // during it stands for another user's start: the place marked earlier is gone, and the picture
  // isn't sent.
  onLogin = () => AppRouter.stack.reset(page);
  expect(await pick(pictureOf(1))).toBeUndefined();
  // Leaves no expired session and no login handler to the tests that follow.
  Session.token = "";
  login.dispose();
});

test("what goes wrong is told for what it is, and nothing stays on the screen", async () => {
  // Picking nothing is the user's own choice, so no message appears.
  expect(await pick(null)).toBeUndefined();
  expect(Toasts.show).not.toHaveBeenCalled();

  vi.mocked(PictureEditor.measure).mockRejectedValueOnce(new Error("no picture"));
  expect(await pick(pictureOf(1))).toBeUndefined();
  expect(Toasts.show).toHaveBeenLastCalledWith("图片读取失败，请换一张", undefined);
  vi.mocked(Toasts.show).mockClear();
  vi.mocked(AppNetwork.uploadImages).mockResolvedValue(unreachable); // the network client tells why
  expect([await pick(pictureOf(1)), vi.mocked(Toasts.show).mock.calls.length]).toEqual([undefined, 0]);
  // Without a list, or with an empty one, the upload itself counts as failed; an entry whose
  // address is null gets the message about the missing picture.
  for (const [answer, text] of [
    ["nothing", "上传失败"],
    [[], "上传失败"],
    [[{ url: null }], "获取图片失败"],
  ]) {
    vi.mocked(Toasts.show).mockClear();
    vi.mocked(AppNetwork.uploadImages).mockResolvedValue(accept(answer));
    expect(await pick(pictureOf(1))).toBeUndefined();
    expect(Toasts.show).toHaveBeenLastCalledWith(text, undefined);
  }
  dismissLoadingOverlay();
});
