const canFloat = async () => document.pictureInPictureEnabled;

/** Whether a video may float above other apps. A browser asks nobody for that; some can't do it at all. */
export const OverlayPermission = {
  has: canFloat,

  /** Lets the user allow it, and tells whether he has. */
  request: canFloat,
};
