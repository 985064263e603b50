import { afterEach, expect, test, vi } from "vitest";

afterEach(() => vi.unstubAllEnvs());

/** The settings of a build that names these. */
async function settingsOf(build: Record<string, string>) {
  vi.resetModules();
  for (const [name, value] of Object.entries(build)) vi.stubEnv(name, value);
  return (await import("./settings.ts")).Settings;
}

test("a build for the live backend names its addresses and keys", async () => {
  const own = {
    VITE_BASE_URL: "https://api.sport.example",
    VITE_NEWWEB_BASE: "https://m.sport.example/#",
    VITE_TEST_BASE_URL: "https://try.sport.example",
    VITE_SHARE_CODE_KEY: "0123456789abcdef",
    VITE_LOG_KEY: "",
  };
  const live = await settingsOf({ ...own, VITE_BACKEND: "live" });
  expect(live.addresses.prod).toMatchObject({
    BASE_URL: "https://api.sport.example",
    SOCKET_URL: "wss://socket.example.com/websocket",
    VIPCENTER_URL: expect.stringMatching("^https://m.sport.example/#/vip/center"),
  });
  expect(live.addresses.test.BASE_URL).toBe("https://try.sport.example");
  expect([live.shareCode.key, live.logKey.length]).toEqual(["0123456789abcdef", 33]);
  const demo = await settingsOf({ ...own, VITE_BACKEND: "demo" });
  expect([demo.addresses.prod.BASE_URL, demo.shareCode.key.length]).toEqual(["http://localhost", 16]);
});
