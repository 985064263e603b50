/*
 * Checks when `isReadyToBuy` loads again before a sale, and what it answers. Each case sets up the
 * session and loads once, and a case without a network then loads a second time and fails.
 */
import { expect, test, vi } from "vitest";
import { Session } from "../../core/session.ts";
import { accept, unreachable } from "../../core/testing/fake_backend.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { isReadyToBuy } from "./ready_to_buy.ts";

test.each([
  { who: "a user", token: "t", loads: 0 },
  { who: "a visitor who signs in", token: "", loads: 1 },
  { who: "a user whose login has expired", token: "t", refused: "t", loads: 1 },
  {
    who: "a user without a network since the last load",
    token: "t",
    isOffline: true,
    loads: 1,
    isReady: false,
  },
])("what is sold to $who is loaded $loads times before", async (one) => {
  const { token, refused = "", isOffline = false, loads, isReady = true } = one;
  Session.token = token;
  Session.noteRefused(refused);
  Session.askForLogin.fill(async () => true);
  let reply = accept("plan");
  // `reply` is read at each call, so changing it later changes what the next load gets.
  const fetch = vi.fn(async () => reply);
  const loaded = new Loaded(fetch, () => {});
  await loaded.load();
  if (isOffline) {
    reply = unreachable;
    await loaded.load();
  }
  // Forgets the loads of the setup, so that only those made by `isReadyToBuy` are counted.
  fetch.mockClear();
  expect(await isReadyToBuy(loaded)).toBe(isReady);
  expect(fetch).toHaveBeenCalledTimes(loads);
});
