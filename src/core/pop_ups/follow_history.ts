import { Container } from "../../kit/container.ts";
import { AppConfigStore, configItemJsonMap } from "../config/config_store.ts";
import { isJsonMap, parseIntOrZero } from "../json/schema.ts";
import { Session } from "../session.ts";
import { StorageService } from "../storage/storage_service.ts";

const historyKey = "focusSheetHistory";
const minuteSeconds = 60;
const nowInSeconds = () => Math.floor(Date.now() / 1_000);

/** What the editors say about a kind of pop-up; empty when they order none. */
export function dialogConfigOf(kind: string): Record<string, unknown> {
  const { dialog } = configItemJsonMap(Container.find(AppConfigStore).findConfig("dialog_config"));
  const config = isJsonMap(dialog) ? dialog[kind] : null;
  return isJsonMap(config) ? config : {};
}

const read = (name: string) => parseIntOrZero(StorageService.readJsonMap(historyKey)?.[name]);

const write = (values: Record<string, number>) =>
  StorageService.writeJson(historyKey, { ...StorageService.readJsonMap(historyKey), ...values });

/** Visitors and users have intervals and times of their own. */
const names = () =>
  Session.isSignedIn
    ? { interval: "user_interval", time: "lastTimeUser" }
    : { interval: "interval", time: "lastTime" };

/** Whether it is time again to propose experts in a sheet: after the interval that the user chose, or the editors. */
export function mayShowFollowSheet(): boolean {
  const { interval, time } = names();
  const seconds = read(interval) || parseIntOrZero(dialogConfigOf("pushFocus")[interval]) * minuteSeconds;
  return seconds > 0 && nowInSeconds() - read(time) >= seconds;
}

/** `chosenInterval` in seconds; 0 when the user chose none. */
export function recordFollowSheetClosed(chosenInterval: number): Promise<boolean> {
  const { interval, time } = names();
  return write({ [time]: nowInSeconds(), [interval]: chosenInterval });
}

/** The same for the experts that a list proposes at its top. */
export function mayProposeInList(): boolean {
  if (!Container.find(AppConfigStore).findConfig("dialog_config")) return false;
  const minutes = parseIntOrZero(dialogConfigOf("listFocus").interval);
  return nowInSeconds() - read("lastTimeList") > minutes * minuteSeconds;
}

export const recordListProposalClosed = (): Promise<boolean> => write({ lastTimeList: nowInSeconds() });
