/** For the places where users can send in their log. What sends it loads with the first tap; `entry` names the place. */
export async function uploadLogs(entry: string): Promise<void> {
  const { LogUploadService } = await import("./log_upload_service.ts");
  await LogUploadService.confirmAndUpload(entry);
}
