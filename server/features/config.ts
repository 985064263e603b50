import type { Backend, Caller } from "../backend.ts";
import { type ConfigEntry, configLists } from "./config_lists.ts";

/** What the app learns from the backend about itself: its configuration, share address and newest version. */
export function configEndpoints(backend: Backend) {
  backend.on("/resource/app-do/list", ({ id }, caller) => {
    const entries: ConfigEntry[] = configLists(originOf(caller))[id] ?? [];
    return entries.map((entry, index) => ({ id: index + 1, sort: index + 1, needLogin: 0, ...entry }));
  });

  backend.on("/plan/app-expert-do/domainGet", (_, caller) => originOf(caller));

  backend.on("/resource/app-do/version", ({ version }) => ({ needUpdate: 0, latestVersion: version }));

  // Taken note of, in a real backend.
  backend.on("/resource/promote/activate", () => null);
  backend.on("/stat/app-base/eventTrack", () => null);
}

/** The demo backend's own address, as this app reaches it. */
export const originOf = (caller: Caller) => `http://${caller.headers.host}`;
