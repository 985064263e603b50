import { expect, test } from "vitest";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { loadOddsCompanies } from "./odds_companies.ts";

test("the marked company's odds are shown, also while the network is down", async () => {
  const loadWith = async (reply: ReturnType<typeof accept>) => {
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
  expect(await loadWith(unreachable)).toBe(7);
  expect(await loadWith(accept([]))).toBe(7);
});
