import { expect, test, vi } from "vitest";
import { importFetched } from "./fetched_import.ts";

const code: Record<string, string> = {
  "/assets/page.js": 'import{t as e}from"./part.js";',
  "/assets/part.js": 'import"./page.js";',
};

test("where a lost script stays lost, one runs once all is there that it imports, though some of it is lost or somebody else has answered", async () => {
  vi.useFakeTimers();
  vi.stubGlobal("navigator", { userAgent: "Chrome/109.0.0.0 Mobile" });
  const asked: string[] = [];
  const lost = ["/assets/part.js"];
  const kept = new Map([["/assets/page.js", "<h1>Wi-Fi</h1>"]]);
  vi.stubGlobal("fetch", async (address: string, { cache }: RequestInit) => {
    asked.push(address);
    if (lost.includes(address)) throw lost.splice(lost.indexOf(address), 1);
    if (cache === "reload") kept.delete(address);
    const type = kept.has(address) ? "text/html" : "text/javascript";
    return new Response(kept.get(address) ?? code[address], { headers: { "content-type": type } });
  });
  const load = vi.fn(async () => "page");
  const page = importFetched(load, ["assets/page.js"]);
  await vi.advanceTimersByTimeAsync(1_500);
  expect([asked, load.mock.calls.length]).toEqual([
    ["/assets/page.js", "/assets/page.js", "/assets/part.js"],
    0,
  ]);
  await vi.runAllTimersAsync();
  expect(await page).toBe("page");

  lost.push("/assets/late.js", "/assets/late.js");
  const late = () => importFetched(load, ["assets/late.js"]);
  const failure = expect(late()).rejects.toBeDefined();
  await vi.runAllTimersAsync();
  await failure;
  expect(await late()).toBe("page");
});
