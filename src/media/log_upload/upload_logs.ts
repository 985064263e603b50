import { loadToOpen } from "../../core/navigation/load_to_open.ts";

const loadService = loadToOpen(() => import("./log_upload_service.ts"));

/** For the places where users can send in their log. What sends it loads with the first tap; `entry` names the place. */
export async function uploadLogs(entry: string): Promise<void> {
  const file = await loadService();
  await file?.LogUploadService.confirmAndUpload(entry);
}
