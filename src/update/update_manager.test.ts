/*
 * Drives the update manager through its public methods, with a faked backend and a stubbed
 * `fetch`, and looks at what the user would meet: toasts, dialogs and packages kept. Storage and
 * package files outlive a manager, so opening a second one plays a restart of the app. Toasts and
 * the page stack are shared between tests, which is why they are overwritten or reset before a
 * test relies on them. A call that ends in a dialog stays pending until the test pops the stack.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppConfigStore } from "../core/config/config_store.ts";
import { ResourceConfigItem } from "../core/config/resource_api.ts";
import { Settings } from "../core/environment/settings.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { accept, fakeBackend, unreachable } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { Toasts } from "../kit/toast.ts";
import { AppInstaller } from "../platform/app_installer.ts";
import { Files } from "../platform/files.ts";
import { PackageInfo } from "../platform/package_info.ts";
import { VendorScreens } from "../platform/vendor_screens.ts";
import { PackageFiles } from "./package_files.ts";
import { isNewer, UpdateManager } from "./update_manager.ts";

const offer = { needUpdate: 1, latestVersion: "99.0", apkUrl: "https://app.example.com/app.apk" };
const answerWith = (reply: ReturnType<typeof accept>) =>
  fakeBackend({ "/resource/app-do/version": () => reply });

/**
 * Just enough to pass for a package: above the least size of 1,048,576 bytes, with "PK" in front.
 */
const file = new Uint8Array(2_000_000);
file.set(new TextEncoder().encode("PK"));

// A package left over for 99.0 would count as downloaded, and the next test would install without
// fetching. The empty navigator names no mobile connection; the unasked download further down
// depends on that.
beforeEach(async () => {
  vi.stubGlobal("navigator", {});
  for (const key of ["appUpdateInfo", "autoUpdateSwitch", "installingVersion"])
    await StorageService.remove(key);
  await PackageFiles.removeAll();
});

// A missing part counts as 0, so 1.2.0 equals 1.2. Parts are compared as numbers: 10 beats 9,
// which it wouldn't as text.
test.each([
  ["1.2.0", "1.2", false],
  ["1.3", "1.2.9", true],
  ["1.2.3.9", "1.2.3", false],
  ["1.10.0", "1.9.9", true],
  ["", "1.0.0", false],
  ["2.x", "1.0.0", false],
])("%s is newer than %s: %s", (latest, current, expected) => {
  expect(isNewer(latest, current)).toBe(expected);
});

test("whoever asks hears when there is nothing new; what was offered once is known without network", async () => {
  const updates = openController(new UpdateManager());
  // An ignored version is an answer but no offer, hence the toast that all is up to date.
  answerWith(accept({ ...offer, ignore: true }));
  await updates.checkForUpdate({ showToast: true });
  expect([updates.hasUpdate, Toasts.current?.text]).toEqual([false, "当前已是最新版本，无需更新"]);
  // The stored answer is still an ignored one, so there is again no offer; the missing reply alone
  // changes the text.
  answerWith(unreachable);
  await updates.checkForUpdate({ showToast: true });
  expect([updates.hasUpdate, Toasts.current?.text]).toEqual([false, "未获取到更新信息"]);

  answerWith(accept(offer));
  await updates.checkForUpdate({ checkOnly: true });
  answerWith(unreachable);
  // This manager has heard nothing itself, so 99.0 can only come from storage.
  const later = openController(new UpdateManager());
  await later.checkForUpdate({ checkOnly: true });
  expect([updates.latestVersion, later.latestVersion]).toEqual(["99.0", "99.0"]);
});

test("whoever asks while the app is asking by itself gets that answer", async () => {
  let reply = () => {};
  const ask = vi.fn(
    () => new Promise<ReturnType<typeof accept>>((resolve) => (reply = () => resolve(accept(null)))),
  );
  fakeBackend({ "/resource/app-do/version": ask });
  // The test before may have left the very text expected below; this one replaces it.
  Toasts.show(" ");
  const updates = openController(new UpdateManager());
  const checks = [updates.checkForUpdate({ checkOnly: true }), updates.checkForUpdate({ showToast: true })];
  // `reply` does nothing until the request has been made, so calling it earlier would leave both
  // checks hanging.
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(1));
  reply();
  await Promise.all(checks);
  expect([ask.mock.calls.length, Toasts.current?.text]).toEqual([1, "未获取到更新信息"]);
});

test.each([
  [{ open: 1 }, undefined, true],
  [{ open: 0 }, undefined, false],
  [null, undefined, false],
  [{ open: 1 }, false, false],
])("new versions come by themselves: the editors say %j, the user %s", async (wlan, chosen, expected) => {
  const content = JSON.stringify(wlan);
  Container.find(AppConfigStore).entries = [ResourceConfigItem.create({ button: "wlan", content })];
  const updates = openController(new UpdateManager());
  // Without a choice nothing is stored, and the editors' value decides. A stored false wins over
  // their 1.
  if (chosen !== undefined) await updates.setWifiAutoDownload(chosen);
  expect(updates.downloadsOnWlan).toBe(expected);
});

test("a package counts only when it is whole, and an update stays on offer until it runs", async () => {
  const demo = VendorScreens.standIn.fill(async () => "accepted");
  // The installation is refused, so the app keeps its old version and the offer has to remain.
  const install = vi.spyOn(AppInstaller, "install").mockResolvedValue(false);
  answerWith(accept(offer));
  const updates = openController(new UpdateManager());
  await updates.checkForUpdate({ checkOnly: true });

  const serve = (body: BodyInit, size: number) =>
    vi.stubGlobal("fetch", async () => new Response(body, { headers: { "content-length": String(size) } }));
  // Each fails another check: too few bytes for the announced size, no "PK" in front, and too
  // small in spite of its "PK".
  for (const broken of [file.slice(0, 1_500_000), new Uint8Array(2_000_000), file.slice(0, 1_000)]) {
    // Only the first announces more than it brings, 2,000,000 for 1,500,000. The others tell their
    // true length, so that it is the content check that refuses them.
    serve(broken, broken.length === 1_500_000 ? file.length : broken.length);
    await updates.startUpdate();
    expect([updates.isDownloadComplete, updates.isDownloading]).toEqual([false, false]);
  }
  expect(install).not.toHaveBeenCalled();

  serve(file, file.length);
  // In demo mode any address passes, so it has to be off for the plain http one to be refused.
  const settings = vi.spyOn(Settings, "isDemo", "get").mockReturnValue(false);
  await expect(PackageFiles.download("http://a.com/app.apk", "99.0", () => {})).rejects.toThrow("no safe");
  settings.mockRestore();
  await updates.startUpdate();
  expect([install.mock.calls.length, updates.progress, updates.hasUpdate]).toEqual([1, 1, true]);
  // A restart finds the whole package by its version, without another download.
  const next = openController(new UpdateManager());
  await next.checkForUpdate({ checkOnly: true });
  expect(next.isDownloadComplete).toBe(true);
  demo.dispose();
});

test("a full phone is no fault of the network", async () => {
  const demo = VendorScreens.standIn.fill(async () => "cancelled");
  // No length is announced, so the size check is passed over and the fault can only come from
  // writing.
  vi.stubGlobal("fetch", async () => new Response(file));
  vi.spyOn(Files, "write").mockRejectedValueOnce(new DOMException("", "QuotaExceededError"));
  answerWith(accept(offer));
  const updates = openController(new UpdateManager());
  await updates.checkForUpdate({ checkOnly: true });
  await updates.startUpdate();
  expect(Toasts.current?.text).toBe("存储空间不足，请清理后重试");
  demo.dispose();
});

test("over mobile data nothing is downloaded without a yes", async () => {
  const demo = VendorScreens.standIn.fill(async () => "cancelled");
  vi.stubGlobal("navigator", { connection: { type: "cellular" } });
  const download = vi.fn(async () => new Response(file));
  vi.stubGlobal("fetch", download);
  answerWith(accept(offer));
  const { stack } = AppRouter;
  stack.reset({ name: "/main", kind: "page", render: () => null });
  const updates = openController(new UpdateManager());
  // Even with the switch on, the connection isn't Wi-Fi, so the check opens the dialog instead of
  // downloading.
  await updates.setWifiAutoDownload(true);
  const asking = updates.checkForUpdate();
  // "later" closes the update dialog. Each `startUpdate` then opens the question about mobile
  // data: "cancel" ends the first, "confirm" lets the second download.
  for (const answer of ["later", "cancel", "confirm"]) {
    await vi.waitFor(() => expect(stack.top?.kind).toBe("dialog"));
    expect(download).not.toHaveBeenCalled();
    stack.pop(answer);
    await asking;
    if (answer !== "confirm") void updates.startUpdate();
  }
  await vi.waitFor(() => expect(updates.isDownloadComplete).toBe(true));
  demo.dispose();
});

test.each([
  ["99.0", "安装失败"],
  [PackageInfo.version, "安装成功"],
])("a start after the installation of %s says what has become of it: %s", async (version, title) => {
  // Stands for what `install` leaves behind when the app is replaced or stopped before it returns.
  await StorageService.write("installingVersion", version);
  await openController(new UpdateManager()).welcomeNewVersion();
  expect(Toasts.current?.title).toBe(title);
  Toasts.show(" ");
  await openController(new UpdateManager()).welcomeNewVersion();
  expect(Toasts.current?.title).toBeUndefined(); // once
});

test("no link leads past a forced update", async () => {
  answerWith(accept({ ...offer, force: 1 }));
  const { stack } = AppRouter;
  stack.reset({ name: "/main", kind: "page", render: () => null });
  void openController(new UpdateManager()).checkForUpdate();
  // One unwinds to the page below, one opens a page above the dialog, one pops the dialog itself.
  const links = [
    () => stack.popUntil(({ name }) => name === "/main"),
    () => stack.push({ name: "/my/about", kind: "page", render: () => null }),
    () => stack.pop(),
  ];
  for (const follow of links) {
    await vi.waitFor(() => expect(stack.top?.kind).toBe("dialog"));
    follow();
  }
  // Exactly one dialog, the route without a name, lies on top: the one that was covered has been
  // closed, not left between the pages.
  await vi.waitFor(() => expect(stack.routes.map(({ name }) => name)).toEqual(["/main", "/my/about", ""]));
});

test("what is downloaded unasked is offered on the main page, and at once to whoever asks for it", async () => {
  const demo = VendorScreens.standIn.fill(async () => "cancelled");
  let arrive = () => {};
  // Holds the answer back, so that the download is still running when the user asks.
  vi.stubGlobal("fetch", () => new Promise((resolve) => (arrive = () => resolve(new Response(file)))));
  answerWith(accept(offer));
  const { stack } = AppRouter;
  const page = (name: string) => ({ name, kind: "page" as const, render: () => null });
  stack.reset(page("/main"));
  stack.push(page("/my/about"));
  const updates = openController(new UpdateManager());
  await updates.setWifiAutoDownload(true);
  await updates.checkForUpdate();
  expect([updates.isDownloading, stack.top?.name]).toEqual([true, "/my/about"]);

  // With a download running the manager doesn't start another but opens the dialog, even away from
  // the main page.
  const asking = updates.checkForUpdate({ showToast: true });
  await vi.waitFor(() => expect(stack.top?.kind).toBe("dialog"));
  stack.pop();
  await asking;

  arrive();
  await vi.waitFor(() => expect(updates.isDownloadComplete).toBe(true));
  expect(stack.top?.name).toBe("/my/about");
  // Back on the main page, the installation that was waiting for it is offered.
  stack.pop();
  await vi.waitFor(() => expect(stack.top?.kind).toBe("dialog"));
  demo.dispose();
});

test("a version that comes out during a download is downloaded, too", async () => {
  const demo = VendorScreens.standIn.fill(async () => "cancelled");
  const install = vi.spyOn(AppInstaller, "install").mockResolvedValue(true);
  answerWith(accept(offer));
  const updates = openController(new UpdateManager());
  await updates.checkForUpdate({ checkOnly: true });
  // 99.1 comes out while 99.0 is loading, so the finished 99.0 doesn't count and a second round
  // follows. That round hears of 99.1 again, which ends it.
  const download = vi.fn(async () => {
    answerWith(accept({ ...offer, latestVersion: "99.1" }));
    await updates.checkForUpdate({ checkOnly: true });
    return new Response(file);
  });
  vi.stubGlobal("fetch", download);
  await updates.startUpdate();
  expect([download.mock.calls.length, install.mock.lastCall]).toEqual([2, ["99.1"]]);
  demo.dispose();
});
