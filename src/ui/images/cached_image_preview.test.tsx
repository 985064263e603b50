/*
 * Opens the preview on a rendered page and checks in three cases whether the picture can be saved
 * and how often it was stamped. `fetch` and `PictureEditor.edit` are replaced, so that calls of
 * the latter count the watermarks.
 */
import { screen } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { PictureEditor } from "../../platform/picture_editor.ts";
import { showCachedImagePreview } from "./cached_image_preview.tsx";

const picture = new Blob(["a picture"], { type: "image/png" });

beforeEach(() => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  vi.spyOn(PictureEditor, "edit").mockResolvedValue(new Blob(["with a watermark"]));
  Session.userId = "1234567";
  renderPage();
});

afterEach(() => {
  vi.unstubAllGlobals();
  Session.userId = "";
  AppRouter.resetToMainPage();
});

// In the second case `fetch` would fail, so the save button shows that a given picture doesn't
// depend on it.
test.each<[string, () => Promise<Response>, Blob | undefined, { canSave: boolean; stamps: number }]>([
  [
    "of an address gets the user's watermark",
    async () => new Response(picture),
    undefined,
    { canSave: true, stamps: 1 },
  ],
  [
    "that is there is shown as it is",
    () => Promise.reject(new Error("offline")),
    picture,
    { canSave: true, stamps: 0 },
  ],
  [
    "whose host keeps it from apps can still be looked at",
    () => Promise.reject(new TypeError("Failed to fetch")),
    undefined,
    { canSave: false, stamps: 0 },
  ],
])("a picture %s", async (_, fetch, given, { canSave, stamps }) => {
  vi.stubGlobal("fetch", fetch);
  void showCachedImagePreview("https://a.com/a.png", given);
  await screen.findByLabelText("关闭图片");
  // The save button can't be there before preparing is over, so looking earlier would find none in
  // any of the cases.
  await vi.waitFor(() => expect(screen.queryByText("图片加载中...")).toBeNull());
  expect(screen.queryByLabelText("保存图片") !== null).toBe(canSave);
  expect(PictureEditor.edit).toHaveBeenCalledTimes(stamps);
});
