import { beforeEach, expect, test } from "vitest";
import { StorageService } from "../storage/storage_service.ts";
import { EnvConfig } from "./env_config.ts";
import { allowDomains, isOwnHost } from "./own_hosts.ts";
import { Settings } from "./settings.ts";

beforeEach(async () => {
  await StorageService.remove("app_env_override");
  await StorageService.remove("custom_base_url");
  await EnvConfig.load();
});

test("the stored name chooses the environment, a stored address replaces one of it", async () => {
  const chosen = async (name: string) => {
    await StorageService.setString("app_env_override", name);
    await EnvConfig.load();
    return EnvConfig.env;
  };
  expect(await chosen("Production")).toBe("prod");
  expect(await chosen("staging")).toBe("prod");
  expect(await chosen("Dev")).toBe("test");
  expect(EnvConfig.baseUrl).toBe(Settings.addresses.test.BASE_URL);

  await StorageService.setString("custom_base_url", "http://10.0.0.2");
  await EnvConfig.load();
  expect(EnvConfig.baseUrl).toBe("http://10.0.0.2");
  expect(EnvConfig.socketUrl).toBe(Settings.addresses.test.SOCKET_URL);
});

test("only the app's own hosts are told who is signed in", async () => {
  await StorageService.setString("custom_base_url", "https://api.sport.example:8443/base");
  await EnvConfig.load();
  await StorageService.setString("custom_web_base", "http://10.0.0.2:3000/m");
  await EnvConfig.load();
  allowDomains([" Friends.example ", ""]);
  const own = [
    "https://api.sport.example:8443/page?x=1",
    EnvConfig.socketUrl,
    EnvConfig.newWebBase,
    "http://10.0.0.2:3000/page",
    "https://friends.example/a",
    "https://m.FRIENDS.example",
  ];
  const foreign = [
    "https://api.sport.example",
    "https://sport.example:8443",
    "http://api.sport.example:8443/page",
    "http://friends.example/a",
    "https://friends.example.evil.example",
    "https://notfriends.example",
    "https://friends.example@evil.example/",
    "https://user@friends.example/",
    "https://evil.example/friends.example",
    "javascript://friends.example/%0aalert(1)",
    "//friends.example",
    "friends.example",
    "",
  ];
  expect(own.filter((address) => !isOwnHost(address))).toEqual([]);
  expect(foreign.filter(isOwnHost)).toEqual([]);
  allowDomains([]);
  expect(isOwnHost("https://friends.example/a")).toBe(false);
});
