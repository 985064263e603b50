import type { ApiResponse } from "../net/api_response.ts";
import { StorageService } from "../storage/storage_service.ts";
import { ResourceApi, type ResourceConfigItem, ResourceConfigItems } from "./resource_api.ts";

const keyOf = (id: string) => `resource_list_${id}`;

/** What the editors' list held at last: it serves until the server answers, and without network. */
export const lastResourceList = (id: string): ResourceConfigItem[] | null =>
  StorageService.readModel(keyOf(id), ResourceConfigItems);

/** Asks for the list, and keeps it for the next time. */
export async function fetchResourceList(id: string): Promise<ApiResponse<ResourceConfigItem[]>> {
  const reply = await ResourceApi.requestList(id);
  if (reply.success) void StorageService.writeJson(keyOf(id), ResourceConfigItems.toJson(reply.data));
  return reply;
}
