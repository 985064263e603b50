import { anyAsText, listOf } from "../json/schema.ts";
import { StorageService } from "../storage/storage_service.ts";

const currentKey = "custom_url_current::webviewUrl";
const historyKey = "custom_url_history::webviewUrl";
const most = 20;

export const readCurrentDebugUrl = (): string => StorageService.getString(currentKey);

/** The addresses that a developer has opened, the last one first. */
export const loadDebugUrlHistory = (): string[] =>
  StorageService.readModel(historyKey, listOf(anyAsText)) ?? [];

export async function chooseDebugUrl(url: string): Promise<void> {
  await StorageService.setString(currentKey, url);
  const others = loadDebugUrlHistory().filter((other) => other !== url);
  await StorageService.writeJson(historyKey, [url, ...others].slice(0, most));
}

export async function removeDebugUrlFromHistory(url: string): Promise<void> {
  await StorageService.writeJson(
    historyKey,
    loadDebugUrlHistory().filter((other) => other !== url),
  );
}

export const clearDebugUrlHistory = (): Promise<boolean> => StorageService.remove(historyKey);
