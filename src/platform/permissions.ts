export type AppPermission = "camera" | "microphone" | "photos" | "notification";

type PermissionStatus =
  | "granted"
  /** Not granted yet; asking may help. */
  | "denied"
  /** Refused for good: only the phone's settings can change it. */
  | "permanentlyDenied"
  /** There is no such device, or another app has it. */
  | "unavailable";

const browserNames = { camera: "camera", microphone: "microphone", notification: "notifications" } as const;

export const PermissionHelper = {
  /** Doesn't ask the user. */
  async status(permission: AppPermission): Promise<PermissionStatus> {
    // The user hands over single pictures with the browser's own picker.
    if (permission === "photos") return "granted";
    try {
      const { state } = await navigator.permissions.query({
        name: browserNames[permission] as PermissionName,
      });
      return state === "granted" ? "granted" : state === "denied" ? "permanentlyDenied" : "denied";
    } catch {
      return "denied";
    }
  },

  /** Lets the phone ask the user, when it may. */
  async request(permission: AppPermission): Promise<PermissionStatus> {
    try {
      if (permission === "notification") await Notification.requestPermission();
      if (permission === "camera") return await openBriefly({ video: true });
      if (permission === "microphone") return await openBriefly({ audio: true });
    } catch (error) {
      if (isOfDevice(error)) return "unavailable";
    }
    return PermissionHelper.status(permission);
  },

  /** True when the phone's settings of this app have opened. A browser has no such page. */
  openAppSettings: async (): Promise<boolean> => false,
};

/** A device could not be opened for another reason than that the user has refused. */
export const isOfDevice = (error: unknown): boolean =>
  error instanceof DOMException && /^(NotFound|NotReadable|Overconstrained)Error$/.test(error.name);

/** A browser asks for a device only when it is opened. Who has got it may use it, whatever an iPhone says afterwards. */
async function openBriefly(device: MediaStreamConstraints): Promise<"granted"> {
  const stream = await navigator.mediaDevices.getUserMedia(device);
  for (const track of stream.getTracks()) track.stop();
  return "granted";
}
