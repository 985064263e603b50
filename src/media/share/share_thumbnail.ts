/*
 * Provides the small JPEG or original picture that goes with a shared link. A shared address is
 * fetched and shrunk to the limit; without a usable one the logo takes its place, and if that
 * fails too the link goes without a picture.
 */
import { PictureEditor } from "../../platform/picture_editor.ts";
import { assetUrl } from "../../ui/images/asset_url.ts";
import { fetchShownPicture } from "../../ui/images/save_image.ts";

/** The most that WeChat takes, in bytes. */
const limit = 32_768;

/** The picture beside a shared link: that of the address or, failing that, the app's own. */
export async function loadShareThumbnail(address = ""): Promise<Blob | undefined> {
  if (address.startsWith("http")) {
    try {
      // The await matters: without it a failed fetch would leave the try block and never reach the
      // logo.
      return await shrinkShareThumbnail(await fetchShownPicture(address));
    } catch (error) {
      console.debug("The picture to share can't be read", error);
    }
  }
  return loadLogo().catch(() => undefined);
}

export async function shrinkShareThumbnail(picture: Blob): Promise<Blob> {
  if (picture.size <= limit) return picture;
  let { width } = await PictureEditor.measure(picture);
  for (;;) {
    // Each round starts from the original picture, so the losses of repeated JPEG encoding don't
    // add up.
    const smaller = await PictureEditor.edit(picture, { type: "image/jpeg", quality: 88, maxWidth: width });
    if (smaller.size <= limit) return smaller;
    width = Math.trunc(width * 0.8);
  }
}

const loadLogo = async () =>
  PictureEditor.edit(await fetchShownPicture(assetUrl("assets/images/common/logo_small.png")), {
    type: "image/jpeg",
    quality: 96,
    maxWidth: 200,
  });
