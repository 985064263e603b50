import { type Key, useState } from "react";
import { TabController } from "./tab_controller.ts";

/** Tabs that can come and go with a reload, known by their keys. */
export interface KeyedTabs {
  keys: readonly Key[];
  controller: TabController;
}

export const openKey = ({ keys, controller }: KeyedTabs): Key | undefined => keys[controller.index];

export const noTabs = (): KeyedTabs => ({ keys: [], controller: new TabController(0) });

/** Keeps the tab that is open; `first` is the one to begin with. */
export function tabsWith(keys: readonly Key[], before: KeyedTabs, first?: Key): KeyedTabs {
  if (keys.join() === before.keys.join()) return before;
  const open = openKey(before) ?? first;
  return { keys, controller: new TabController(keys.length, Math.max(0, keys.indexOf(open ?? 0))) };
}

/** For pages side by side of which the one in sight stays, wherever a newer list has it. */
export function useKeyedTabs(keys: readonly Key[]): TabController {
  const [tabs, setTabs] = useState(() => tabsWith(keys, noTabs()));
  const present = tabsWith(keys, tabs);
  if (present !== tabs) setTabs(present);
  return present.controller;
}
