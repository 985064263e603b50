/** index.html brings it, so that it shows from the first moment on. React clears it away with all else there. */
const drawing = document.querySelector(".splash")?.outerHTML ?? "";

export const SplashPicture = () => (
  // biome-ignore lint/security/noDangerouslySetInnerHtml: it is the app's own
  <div className="splash" aria-hidden="true" dangerouslySetInnerHTML={{ __html: drawing }} />
);
