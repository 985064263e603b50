import { AppConfigStore, configItemJsonMap } from "../core/config/config_store.ts";
import { Container } from "../kit/container.ts";

/** A text of the live rooms as the editors want it, or else as the app has it. */
export function liveTip(name: string, otherwise: string): string {
  const text = configItemJsonMap(Container.find(AppConfigStore).findResource("live_tips"))[name];
  return typeof text === "string" && text !== "" ? text : otherwise;
}
