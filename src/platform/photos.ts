import { download } from "./download.ts";
import { openShareSheet } from "./share_file.ts";

/** Only the browsers of iPhones and iPads have this property. */
const isIPhone = () => "standalone" in navigator;

/** The phone's pictures. */
export const Photos = {
  /** Lets the user choose one from the album; null when he chooses none. To be called soon after a tap. */
  pick: (): Promise<File | null> => choose(),

  /** Lets the user take one with the phone's own camera app, which needs no permission of ours. */
  take: (): Promise<File | null> => choose("environment"),

  /**
   * Keeps a picture on the phone; false when the user turns back. A browser puts it among the downloads, from where phones
   * show it in the album. An iPhone doesn't: there the user chooses the album in the share sheet.
   */
  async save(picture: Blob, name = `image_${Date.now()}`): Promise<boolean> {
    const { type } = picture;
    const file = new File([picture], `${name}.${/^image\/(\w+)/.exec(type)?.[1] ?? "png"}`, { type });
    const content = { files: [file] };
    if (isIPhone() && navigator.canShare?.(content)) return openShareSheet(content);
    download(file, file.name);
    return true;
  },
};

/** What the user has chosen comes soon after he is back. */
const choosingMs = 3_000;

/** Safari forgets an element that nothing holds, also while the user is still choosing. */
const asking = new Set<HTMLInputElement>();

function choose(camera?: string): Promise<File | null> {
  const input = document.createElement("input");
  input.type = "file";
  input.accept = "image/*";
  if (camera) input.capture = camera;
  asking.add(input);
  return new Promise<File | null>((resolve) => {
    input.onchange = () => resolve(input.files?.[0] ?? null);
    input.oncancel = () => resolve(null);
    // Chromium before 113 doesn't tell that he has turned back.
    if (!("popover" in input) && !isIPhone())
      addEventListener("focus", () => setTimeout(() => resolve(null), choosingMs), { once: true });
    input.click();
  }).finally(() => asking.delete(input));
}
