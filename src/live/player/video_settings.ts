import { StorageService } from "../../core/storage/storage_service.ts";

const keys = {
  floatsInApp: "videoAutoOverlayInternal",
  floatsOutside: "videoAutoOverlayExternal",
  soundsInBackground: "videoKeepAudioBackground",
};

/** Whoever asks first decides what holds until the user says otherwise. */
function readSwitch(key: string, byDefault = true): boolean {
  if (StorageService.read(key) !== null) return StorageService.getBool(key);
  void StorageService.write(key, byDefault);
  return byDefault;
}

/** What the user wants of a live room that he leaves. */
export const VideoSettings = {
  floatsInApp: () => readSwitch(keys.floatsInApp),
  floatsOutside: (byDefault?: boolean) => readSwitch(keys.floatsOutside, byDefault),
  soundsInBackground: () => readSwitch(keys.soundsInBackground),

  change: (setting: keyof typeof keys, isOn: boolean) => StorageService.setBool(keys[setting], isOn),
};
