/*
 * Follows records from the logger into its files and checks what is kept, masked, retried and
 * deleted. Each test imports the modules anew under a stopped clock, so file names and timestamps
 * are known beforehand. Records go in through AppLogger, reach the folder by a flush, and are read
 * back through Files, the logger or a script run by Node. The folder is first looked at by the
 * first flush or listing, so files a test has put there before count as left from earlier.
 */
import { execFileSync } from "node:child_process";
import { mkdtempSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { gunzipSync } from "node:zlib";
import { beforeEach, expect, test, vi } from "vitest";
import { decodeLogLine } from "./log_record.ts";

const folder = "documents/logs";
const firstFile = `${folder}/app_20250301_201500_000.slh`;
/**
 * Must equal fullSize in log_files.ts, which isn't exported.
 */
const fullSize = 5_242_880;

beforeEach(() => {
  // Without a time zone this is read as local time, in which file names and timestamps are written
  // too.
  vi.useFakeTimers({ now: new Date("2025-03-01T20:15:00") });
  vi.resetModules(); // every test starts the app anew
});

async function newApp() {
  // Imported after the reset, so that Files and Session are the very instances the logger uses.
  const { AppLogger } = await import("./app_logger.ts");
  const { Files } = await import("../../platform/files.ts");
  const { Session } = await import("../session.ts");
  return { AppLogger, Files, Session, messages: () => AppLogger.records.map(({ message }) => message) };
}

test("forgets everything until the user has agreed, and then keeps the newest records", async () => {
  const { AppLogger, Files, messages } = await newApp();
  AppLogger.info("Test", "too early");
  AppLogger.startAfterConsent();
  AppLogger.startAfterConsent();
  expect(messages()).toEqual([
    "日志系统初始化完成",
    "日志系统初始化完成（用户已同意隐私政策）",
    expect.stringMatching(/^\[Env\] current=AppEnv\.prod baseUrl=/),
  ]);

  for (let count = 1; count <= 1_001; count++) AppLogger.debug("Test", `line ${count}`);
  expect(messages()).toHaveLength(500);
  expect(messages().at(0)).toBe("line 502");
  await AppLogger.flushToFile();
  const lines = (await (await Files.read(firstFile))!.text()).trim().split("\n");
  expect(lines).toHaveLength(1_000);
  expect(await decodeLogLine(lines[0]!)).toMatchObject({ message: "line 2" });
});

test("a script outside the app reads the log file, and the login isn't in it", async () => {
  const { AppLogger, Files, Session } = await newApp();
  AppLogger.startAfterConsent();
  // The slash and the plus make the escaped form, to%2Fken%2B1, differ from the plain one; both
  // must be masked.
  Session.token = "to/ken+1";
  const circle: Record<string, unknown> = {};
  circle.self = circle;
  AppLogger.info("Test", "打开 https://example.com/?token=to%2Fken%2B1", {
    headers: { Authorization: "to/ken+1" },
  });
  // JSON can't hold a circle, so the record is kept with a note of the failure as its data.
  AppLogger.debug("Test", "no JSON", circle);
  AppLogger.error("Test", "failed", undefined, new Error("to/ken+1 was refused"));
  await vi.waitFor(async () => expect(await Files.list(folder)).toHaveLength(2)); // errors don't wait for the timer

  const [name] = await AppLogger.listLogFiles();
  const content = await (await Files.read(`${folder}/${name}`))!.text();
  const copy = await (await Files.read(`${folder}/${name}.gz`))!.arrayBuffer();
  expect(gunzipSync(copy).toString()).toBe(content);

  const file = join(mkdtempSync(join(tmpdir(), "log-")), "file.slh");
  writeFileSync(file, content);
  const { Settings } = await import("../environment/settings.ts");
  const text = execFileSync("node", ["scripts/read_log.mjs", file, Settings.logKey], { encoding: "utf8" });
  expect(text).toContain("[2025-03-01T20:15:00.000][info][Test] 打开 https://example.com/?token=***\n");
  expect(text).toContain('Data: {"headers":{"Authorization":"***"}}');
  expect(text).toContain("[Test] no JSON\nData: {");
  expect(text).toContain("Error: Error: *** was refused");
  expect(JSON.stringify(AppLogger.records) + text).not.toMatch(/to(\/|%2F)ken/);
});

test("what couldn't be written is written with the next records, in order and once", async () => {
  // complain binds console.warn when it is loaded, so the spy must be there before newApp.
  vi.spyOn(console, "warn").mockImplementation(() => {});
  const { AppLogger, Files } = await newApp();
  AppLogger.startAfterConsent();
  await AppLogger.flushToFile();
  vi.spyOn(Files, "append").mockRejectedValueOnce(new Error("full"));
  AppLogger.info("Test", "first");
  // The write is only queued here, so "second" is logged before it takes the pending records; both
  // return to the queue when it fails.
  const failing = AppLogger.flushToFile();
  AppLogger.info("Test", "second");
  await failing;
  await AppLogger.flushToFile();
  await AppLogger.flushToFile();
  const [file = ""] = await AppLogger.listLogFiles();
  const written = (await AppLogger.readLogFile(file)).map(({ message }) => message);
  expect(written.slice(-3)).toEqual([expect.stringContaining("[Env]"), "first", "second"]);
  expect(console.warn).toHaveBeenCalledWith("日志写入文件失败: Error: full");
});

test.each([
  { size: fullSize - 1, files: 1 },
  { size: fullSize, files: 2 },
])("a file of $size bytes: $files file(s) after the next flush", async ({ size, files }) => {
  const { AppLogger, Files } = await newApp();
  AppLogger.startAfterConsent();
  // Size is checked before a write: one byte below the limit the lines still go into this file, at
  // the limit a name one millisecond later is taken.
  await Files.write(firstFile, "x".repeat(size));
  await AppLogger.flushToFile();
  expect(await AppLogger.listLogFiles()).toHaveLength(files);
});

test("old files go after 72 hours, and all but the newest ten when a new one begins", async () => {
  const { AppLogger, Files } = await newApp();
  await Files.write(`${folder}/bundle.gz`, "of last week");
  // 73 hours after the bundle was written. The files below are written now, so their February
  // names don't make them expired.
  vi.setSystemTime(new Date("2025-03-04T21:15:00"));
  for (let day = 10; day < 22; day++) {
    await Files.write(`${folder}/app_202502${day}_000000_000.slh`, day === 21 ? "x".repeat(fullSize) : "x");
    await Files.write(`${folder}/app_202502${day}_000000_000.slh.gz`, "x");
  }
  AppLogger.startAfterConsent();
  expect(await AppLogger.listLogFiles()).toHaveLength(12);
  const names = async () => (await Files.list(folder)).map(({ name }) => name).sort();
  expect(await names()).toHaveLength(24);

  // The stopped clock gives the current file this name, so the flush must change to _001. Thirteen
  // files exist at that moment; the newest ten stay, down to 13 February, and the new one is
  // added.
  await Files.write(`${folder}/app_20250304_211500_000.slh`, "x".repeat(fullSize));
  await AppLogger.flushToFile();
  const kept = await AppLogger.listLogFiles();
  expect(kept[0]).toBe("app_20250304_211500_001.slh");
  expect(kept.at(-1)).toBe("app_20250213_000000_000.slh");
  expect(await names()).not.toContain("app_20250212_000000_000.slh.gz");
});
