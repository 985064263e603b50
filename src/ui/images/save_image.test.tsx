import { fireEvent, screen } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { renderPage } from "../../core/testing/render_page.tsx";
import { Toasts } from "../../kit/toast.ts";
import * as downloads from "../../platform/download.ts";
import { saveImageBytesToGallery } from "./save_image.ts";

const refusal = (name: string) => () => Promise.reject(new DOMException("", name));

test.each([
  ["stands in the album once the user has chosen that", async () => {}, "保存相册成功"],
  ["isn't told as saved to who turns back", refusal("AbortError"), undefined],
  ["isn't told as lost to who taps twice", refusal("InvalidStateError"), undefined],
  ["that can't be shared is told as lost", refusal("DataError"), "保存相册失败"],
])("on an iPhone a picture %s", async (_, share, told) => {
  vi.stubGlobal("navigator", { standalone: false, canShare: () => true, share });
  const download = vi.spyOn(downloads, "download");
  Toasts.hide();
  await saveImageBytesToGallery(new Blob());
  expect([Toasts.current?.text, download.mock.calls]).toEqual([told, []]);
});

test("an iPhone that wants a newer tap gets one", async () => {
  const share = vi.fn(async () => {}).mockImplementationOnce(refusal("NotAllowedError"));
  vi.stubGlobal("navigator", { standalone: false, canShare: () => true, share });
  renderPage();
  const saving = saveImageBytesToGallery(new Blob());
  fireEvent.click(await screen.findByText("保存图片"));
  expect([await saving, share.mock.calls.length]).toEqual([true, 2]);
});

test("elsewhere a picture lands among the downloads, also where it could be shared", async () => {
  vi.stubGlobal("navigator", { canShare: () => true });
  const download = vi.spyOn(downloads, "download").mockReturnValue();
  expect(await saveImageBytesToGallery(new Blob([], { type: "image/jpeg" }))).toBe(true);
  expect(download.mock.calls[0]![1]).toMatch(/^image_\d+\.jpeg$/);
});
