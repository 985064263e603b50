/** Under these keys stand the addresses of the pictures that the next start finds on the phone, below "cache". */
export const keptLaunchPictures = {
  adverts: "launchPictures_adverts",
  guides: "launchPictures_guides",
} as const;
export type LaunchPictureKind = keyof typeof keptLaunchPictures;
