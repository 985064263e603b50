import { Preferences } from "../platform/preferences.ts";

const key = "first_page";

/**
 * The path of the tab with which the app will most likely open: that of the last time, on a first start the matches, for
 * which most people come. `MainTabController` chooses.
 */
export const expectedTab = (): string => String(Preferences.read(key) ?? "/match");

export const expectTab = (path: string): unknown => Preferences.write(key, path);

export const isFirstStart = (): boolean => Preferences.read(key) === null;
