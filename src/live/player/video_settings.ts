import { StorageService } from "../../core/storage/storage_service.ts";

/** On until the user says otherwise. */
function readSwitch(key: string): boolean {
  if (StorageService.read(key) !== null) return StorageService.getBool(key);
  void StorageService.write(key, true);
  return true;
}

/** What the user wants of a live room that he leaves. */
export const VideoSettings = {
  floatsInApp: () => readSwitch("videoAutoOverlayInternal"),
  floatsOutside: () => readSwitch("videoAutoOverlayExternal"),
  soundsInBackground: () => readSwitch("videoKeepAudioBackground"),
};
