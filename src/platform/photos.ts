import { download } from "./download.ts";

/** The phone's pictures. */
export const Photos = {
  /** Lets the user choose one from the album; null when he chooses none. To be called soon after a tap. */
  pick: (): Promise<File | null> => choose(),

  /** Lets the user take one with the phone's own camera app, which needs no permission of ours. */
  take: (): Promise<File | null> => choose("environment"),

  /** Keeps a picture on the phone. A browser puts it among the downloads, from where phones show it in the album. */
  async save(picture: Blob, name = `image_${Date.now()}`): Promise<void> {
    download(picture, `${name}.${/^image\/(\w+)/.exec(picture.type)?.[1] ?? "png"}`);
  },
};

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
    input.click();
  }).finally(() => asking.delete(input));
}
