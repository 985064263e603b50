import { beforeEach, expect, test, vi } from "vitest";
import { DeviceInfo } from "../../platform/device_info.ts";
import { SecureStore } from "../../platform/secure_store.ts";
import { Session } from "../session.ts";
import { StorageService } from "../storage/storage_service.ts";
import { reportActivation } from "./activation_report.ts";
import { AppNetwork } from "./api_client.ts";
import { DeviceIdentityStore } from "./device_identity.ts";

const timeBased = /^[0-9a-f]{8}-[0-9a-f]{4}-1[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/;

beforeEach(async () => {
  await StorageService.remove("uuid");
  await SecureStore.remove("uuid");
  await SecureStore.remove("slhid");
});

test("a phone keeps its ids, also when two ask for a new one at the same time", async () => {
  const [uuid, other] = await Promise.all([DeviceIdentityStore.uuid(), DeviceIdentityStore.uuid()]);
  const installId = await DeviceIdentityStore.installId();
  expect(uuid).toMatch(timeBased);
  expect(other).toBe(uuid);
  expect(installId).toMatch(timeBased);
  expect(await DeviceIdentityStore.uuid()).toBe(uuid);
  expect(await DeviceIdentityStore.installId()).toBe(installId);
});

test("an id in the keychain moves to the preferences", async () => {
  await SecureStore.put("uuid", "old");
  expect(await DeviceIdentityStore.uuid()).toBe("old");
  expect(StorageService.getString("uuid")).toBe("old");
  expect(await SecureStore.get("uuid")).toBe("");
});

test("a broken keychain gives an id that isn't kept", async () => {
  vi.spyOn(SecureStore, "get").mockRejectedValue(new Error("locked"));
  expect(await DeviceIdentityStore.uuid()).toMatch(timeBased);
  expect(await DeviceIdentityStore.installId()).toMatch(timeBased);
  expect(StorageService.getString("uuid")).toBe("");
});

test("the identity headers name the device and the user", async () => {
  await AppNetwork.applyIdentityHeaders();
  expect(AppNetwork.headers).toMatchObject({ uuid: await DeviceIdentityStore.uuid(), Authorization: "" });
  Session.token = "current";
  await AppNetwork.applyIdentityHeaders();
  expect(AppNetwork.headers.Authorization).toBe("current");
  Session.token = "";
  await AppNetwork.applyIdentityHeaders("given");
  expect(AppNetwork.headers.Authorization).toBe("given");
});

test("the activation is reported four times at most, and disturbs nobody", async () => {
  vi.useFakeTimers();
  vi.spyOn(DeviceInfo, "androidId").mockRejectedValue(new Error("forbidden"));
  vi.spyOn(DeviceInfo, "advertisingId").mockResolvedValue("0000000000000");
  vi.spyOn(DeviceInfo, "userAgent").mockResolvedValue("a browser");
  const times: number[] = [];
  const start = Date.now();
  const failed = { code: -1, message: "", tip: "", success: false, data: null };
  const post = vi.spyOn(AppNetwork, "post").mockImplementation(async () => {
    times.push(Date.now() - start);
    return failed;
  });
  const report = reportActivation();
  await vi.advanceTimersByTimeAsync(60_000);
  await report;
  expect(times).toEqual([3_000, 8_000, 18_000, 38_000]);
  expect(post).toHaveBeenLastCalledWith("/resource/promote/activate", {
    data: expect.objectContaining({ devId: "", type: 1, oaid: "0000000000000", ua: "a browser" }),
    encrypted: false,
    showToast: false,
  });
  expect(AppNetwork.headers).not.toHaveProperty("oaid");
  expect(AppNetwork.headers.androidid).toBe("");
});
