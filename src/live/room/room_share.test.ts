/*
 * Checks the text and link of a shared room, on air and before it. The link has uid=0, the
 * fallback for a missing user id.
 */
import { expect, test } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { Settings } from "../../core/environment/settings.ts";
import { fakeBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";
import { shareContentOf } from "./room_share.ts";

test("a shared room says whether it is on air, and names who shares it", () => {
  fakeBackend({});
  Container.put(AppConfigStore, new AppConfigStore());
  const room = LiveRoomDetailModel.fromJson({
    status: 1,
    expertId: "1001",
    expertName: "老陈看球",
    title: "一起看",
    startTime: "2020-03-04 20:00:00",
  });
  expect(shareContentOf(room)).toMatchObject({
    title: "老陈看球正在直播",
    content: "一起看",
    url: `${Settings.shareBase}/live/1001?source=weChat&uid=0&sr=${Settings.appId}`,
  });
  // The start lies in the past, so its text is month and day on whichever day the test runs.
  expect(shareContentOf({ ...room, status: 0 }).title).toBe("老陈看球03月04日 20:00开播");
});
