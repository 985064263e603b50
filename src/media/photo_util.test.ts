import { beforeEach, expect, test, vi } from "vitest";
import { AppNetwork } from "../core/net/api_client.ts";
import { accept, unreachable } from "../core/testing/fake_backend.ts";
import { Toasts } from "../kit/toast.ts";
import { Connectivity } from "../platform/connectivity.ts";
import { Photos } from "../platform/photos.ts";
import { PictureEditor } from "../platform/picture_editor.ts";
import { dismissLoadingOverlay } from "../ui/overlay/loading_overlay.tsx";
import { compressForUpload, PhotoUtil } from "./photo_util.tsx";

const pictureOf = (bytes: number, name = "a.png") => new File([new Uint8Array(bytes)], name);
/** The sizes that the phone's compression gives, one pass after the other. */
let compressed: number[];

beforeEach(() => {
  compressed = [100];
  vi.spyOn(AppNetwork, "uploadImages").mockResolvedValue(accept([{ url: "/a.png" }, { url: "/b.png" }]));
  vi.spyOn(Toasts, "show").mockReturnValue();
  vi.spyOn(PictureEditor, "edit").mockImplementation(async () => pictureOf(compressed.shift()!));
  vi.spyOn(PictureEditor, "measure").mockResolvedValue({ width: 30, height: 40 });
});

async function pick(file: File | null) {
  vi.spyOn(Photos, "pick").mockResolvedValue(file);
  const onUploaded = vi.fn();
  await PhotoUtil.pickAndUpload(onUploaded);
  return onUploaded.mock.lastCall?.[0];
}

const sent = () => vi.mocked(AppNetwork.uploadImages).mock.lastCall![0].get("files") as File;

test("a small picture is uploaded as it is, a large one compressed", async () => {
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
  await pick(new File(["\xff\xd8 Exif\0\0 N 31°13'"], "home.jpg"));
  expect(await sent().text()).not.toContain("31°");
});

test("what is still too large after the first pass is compressed in proportion", async () => {
  compressed = [409_600, 300_000];
  expect((await compressForUpload(pictureOf(1))).size).toBe(300_000);
  expect(vi.mocked(PictureEditor.edit).mock.calls.map(([, edit]) => edit)).toEqual([
    { type: "image/jpeg", quality: 85, maxWidth: 1024, maxHeight: 1024 },
    { type: "image/jpeg", quality: 43, maxWidth: 512, maxHeight: 512 },
  ]);
});

test("what goes wrong is told for what it is, and nothing stays on the screen", async () => {
  expect(await pick(null)).toBeUndefined();
  expect(Toasts.show).not.toHaveBeenCalled();

  vi.mocked(PictureEditor.measure).mockRejectedValueOnce(new Error("no picture"));
  expect(await pick(pictureOf(1))).toBeUndefined();
  expect(Toasts.show).toHaveBeenLastCalledWith("图片读取失败，请换一张", undefined);
  Connectivity.isOnline = false;
  vi.mocked(PictureEditor.measure).mockRejectedValueOnce(new Error("The worker could not be started"));
  await pick(pictureOf(1));
  Connectivity.isOnline = true;
  expect(Toasts.show).toHaveBeenLastCalledWith("网络错误，请检查网络连接", undefined);
  vi.mocked(Toasts.show).mockClear();
  vi.mocked(AppNetwork.uploadImages).mockResolvedValue(unreachable); // the network client tells why
  expect([await pick(pictureOf(1)), vi.mocked(Toasts.show).mock.calls.length]).toEqual([undefined, 0]);
  for (const answer of ["nothing", [], [{ url: "" }]]) {
    vi.mocked(Toasts.show).mockClear();
    vi.mocked(AppNetwork.uploadImages).mockResolvedValue(accept(answer));
    expect(await pick(pictureOf(1))).toBeUndefined();
    expect(Toasts.show).toHaveBeenLastCalledWith("上传失败", undefined);
  }
  dismissLoadingOverlay();
});
