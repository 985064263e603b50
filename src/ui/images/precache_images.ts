import { assetUrl } from "./asset_url.ts";

/** A browser remembers a picture as long as something holds it. */
const held: HTMLImageElement[] = [];

/** Fetches pictures of the app, one after the other: when they are needed they show at once, also without network. */
export async function precacheImages(names: readonly string[]): Promise<void> {
  for (const name of names) {
    const image = new Image();
    image.src = assetUrl(name);
    held.push(image);
    await image.decode().catch(() => {});
  }
}
