import { pause } from "../../kit/pause.ts";
import { Attribution } from "../../platform/attribution.ts";
import { DeviceInfo } from "../../platform/device_info.ts";
import { PackageInfo } from "../../platform/package_info.ts";
import { Session } from "../session.ts";
import { AppNetwork } from "./api_client.ts";

/** The attribution service needs this long before it knows anything. */
const readAfterMs = 3_000;
const retryAfterMs = [5_000, 10_000, 20_000];

/** Tells the backend, once after each start, which device and advertisement this install has. Never fails. */
export async function reportActivation(): Promise<void> {
  await Attribution.start({ userUniqueId: Session.userId }).catch(() => {});
  await pause(readAfterMs);
  const body = {
    devId: await orEmpty(DeviceInfo.androidId()),
    packageName: PackageInfo.packageName,
    type: 1,
    clickId: await orEmpty(Attribution.clickId()),
    oaid: await orEmpty(DeviceInfo.advertisingId()),
    ua: await orEmpty(DeviceInfo.userAgent()),
  };
  AppNetwork.setHeader("androidid", body.devId);
  if (/[^0-]/.test(body.oaid)) AppNetwork.setHeader("oaid", body.oaid); // all zeros when the user gave none
  if (body.ua !== "") AppNetwork.setHeader("ua", body.ua);
  const report = () =>
    AppNetwork.post("/resource/promote/activate", { data: body, encrypted: false, showToast: false });
  for (const waitMs of retryAfterMs) {
    if ((await report()).success) return;
    await pause(waitMs);
  }
  await report();
}

const orEmpty = (reading: Promise<string>): Promise<string> => reading.catch(() => "");
