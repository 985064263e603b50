import { AppConfigStore, configItemJsonMap } from "../../core/config/config_store.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";

/** A note that the editors keep for a page: its title, if it has one, and its text. */
export function useResourceNote(name: "plan_tips" | "pack_tips" | "pack_buy_tips"): string {
  const config = useView(Container.find(AppConfigStore));
  const { title = "", text = "" } = configItemJsonMap(config.findResource(name));
  return [title, text].filter((part) => part !== "").join("\n");
}
