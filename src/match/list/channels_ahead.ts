import { ResourceApi, type ResourceConfigItem } from "../../core/config/resource_api.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { matchSports } from "./match_sports.ts";

const asked = new Map<string, Promise<ResourceConfigItem[] | null>>();

/** On a first start the channels aren't known from the last time. Asked for now, they are there with the match tab. */
export function askForChannelsAhead(): void {
  const key = matchSports[0]!.customChannels;
  if (StorageService.getString(key) === "") asked.set(key, ResourceApi.fetchList(key));
}

/** The channels that the editors have put together for a sport; null when they can't be loaded. */
export function fetchChannels(key: string): Promise<ResourceConfigItem[] | null> {
  const reply = asked.get(key) ?? ResourceApi.fetchList(key);
  asked.delete(key);
  return reply;
}
