/*
 * Replaces the network call with one that records the scene asked for and answers with the domain
 * that a test has set, where null makes the request fail. The tests then follow which answers are
 * stored and which refreshes run.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppNetwork } from "../net/api_client.ts";
import { StorageService } from "../storage/storage_service.ts";
import { ShareDomains } from "./share_domain.ts";

const asked: string[] = [];
let domain: unknown;

beforeEach(async () => {
  asked.length = 0;
  await StorageService.remove("shareDomain");
  vi.spyOn(AppNetwork, "post").mockImplementation(async (_path, { data } = {}) => {
    asked.push((data as { id: string }).id);
    await Promise.resolve();
    const success = domain !== null;
    return { code: success ? 200 : -1, message: "", tip: "", success, data: domain as never };
  });
});

test("the server's domain replaces the stored one; a failure or an empty answer doesn't", async () => {
  const domains = new ShareDomains();
  await StorageService.setString("shareDomain", " https://old.example// ");
  // Neither answer counts: null fails, and " / " is empty once trimmed and stripped of slashes, so
  // the stored domain stays, itself cleaned on reading.
  for (const answer of [null, " / "]) {
    domain = answer;
    await domains.refresh();
    expect(domains.of()).toBe("https://old.example");
  }
  domain = "https://new.example/";
  await domains.refresh();
  expect(domains.of()).toBe("https://new.example");
  expect(StorageService.getString("shareDomain")).toBe("https://new.example");
  await domains.refresh("7");
  expect(StorageService.getString("shareDomain_7")).toBe("https://new.example");
});

test("while a refresh runs, others wait or are left out", async () => {
  domain = "https://new.example";
  const domains = new ShareDomains();
  const first = domains.refresh("a");
  domains.refresh("left out");
  domains.refresh("a", true);
  domains.refresh("a", true);
  domains.refresh("b", true);
  await first;
  // The queue is a set, so the two waiting calls for "a" make one request; awaiting the first
  // refresh also covers those queued behind it.
  expect(asked).toEqual(["a", "a", "b"]);
  await domains.refresh("c");
  expect(asked).toEqual(["a", "a", "b", "c"]);
});
