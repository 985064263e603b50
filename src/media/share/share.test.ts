/*
 * Checks where an invitation link leads and how a share picture is brought under its size limit.
 * The first test adds one source after another, from the built-in base to the configured address
 * to the domain of a scene, and sees each take over from the last. The second feeds the shrinking
 * loop prepared sizes instead of encoding real pictures.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { Settings } from "../../core/environment/settings.ts";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { PictureEditor } from "../../platform/picture_editor.ts";
import { buildInviteLink } from "./share_content.ts";
import { shrinkShareThumbnail } from "./share_thumbnail.ts";

let config: AppConfigStore;

beforeEach(() => {
  // A new store for each test, put where shareBaseUrl() looks for it, so a replaced findConfig or
  // a fetched domain doesn't reach the next test.
  config = Container.put(AppConfigStore, new AppConfigStore());
  fakeBackend({});
});

const invite = "/h5/invited/invite.html?from=share&uid=";

test("an invitation leads to the domain of its scene, and names who invites", async () => {
  expect(buildInviteLink()).toBe(`${Settings.shareBase}${invite}0`);
  // The blanks and both slashes must go, or the link would contain "com///h5".
  config.findConfig = () =>
    ({ content: " https://usual.com// " }) as ReturnType<AppConfigStore["findConfig"]>;
  expect(buildInviteLink({}, "wxzbj")).toBe(`https://usual.com${invite}0`);
  fakeBackend({ "/plan/app-expert-do/domainGet": () => accept("https://live.com/") });
  // The domain arrives through a request, so the refresh is repeated until the store has it.
  await vi.waitFor(async () => {
    await config.shareDomains.refresh("wxzbj");
    expect(config.shareDomains.of("wxzbj")).not.toBe("");
  });
  Session.userId = "100001";
  expect(buildInviteLink({}, "wxzbj")).toBe(`https://live.com${invite}100001`);
  expect(buildInviteLink()).toBe(`https://usual.com${invite}100001`);
  expect(buildInviteLink({ url: "https://a.com" })).toBe("https://a.com");
});

test("a picture beside a link shrinks until it is small enough", async () => {
  const picture = new Blob([new Uint8Array(50_000)]);
  vi.spyOn(PictureEditor, "measure").mockResolvedValue({ width: 1_001, height: 500 });
  const edit = vi.spyOn(PictureEditor, "edit");
  // The third size is exactly the limit, which still counts as small enough, so there is no fourth
  // round.
  for (const size of [40_000, 33_000, 32_768]) edit.mockResolvedValueOnce(new Blob([new Uint8Array(size)]));
  expect((await shrinkShareThumbnail(picture)).size).toBe(32_768);
  // 1001 × 0.8 is 800.8, cut to 800, and 800 × 0.8 is 640.
  expect(edit.mock.calls.map(([, { maxWidth }]) => maxWidth)).toEqual([1_001, 800, 640]);
  const small = new Blob(["a"]);
  expect(await shrinkShareThumbnail(small)).toBe(small);
});
