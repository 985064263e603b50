/*
 * Runs loadOddsCompanies against a faked backend and reads the company id that ends up in the
 * config store. In the first test four loads share one storage, so each expectation depends on
 * what the loads before it have kept.
 */
import { expect, test, vi } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { loadOddsCompanies } from "./odds_companies.ts";

test("the marked company's odds are shown, also while the network is down", async () => {
  const loadWith = async (reply: ReturnType<typeof accept>) => {
    // A new store for each load: an id found in it was set by this load, not left over from an
    // earlier one.
    const config = new AppConfigStore();
    Container.put(AppConfigStore, config);
    fakeBackend({ "/odds/app-odds-do/oddsCompany": () => reply });
    await loadOddsCompanies();
    return config.oddsCompanyId;
  };
  expect(await loadWith(unreachable)).toBeUndefined();
  expect(
    await loadWith(
      accept([
        { id: 4, d: 1 },
        { id: 7, d: 2, name: "甲" },
        { id: 8, d: 2 },
      ]),
    ),
  ).toBe(7);
  // The 7 now comes from the stored list. The empty reply after it is dropped and doesn't wipe
  // that list.
  expect(await loadWith(unreachable)).toBe(7);
  expect(await loadWith(accept([]))).toBe(7);
});

test("whose odds are shown is found out later when the backend has too much to do", async () => {
  vi.useFakeTimers();
  const config = Container.put(AppConfigStore, new AppConfigStore());
  // Handed out in order: the first request is turned away with 429, the second gets the list.
  const replies = [ApiResponse.failed(429, ""), accept([{ id: 9, d: 2 }])];
  fakeBackend({ "/odds/app-odds-do/oddsCompany": () => replies.shift()! });
  await loadOddsCompanies();
  await vi.advanceTimersByTimeAsync(10_000);
  expect(config.oddsCompanyId).toBe(9);
});
