import { bytesToBase64 } from "../../core/crypto/base64.ts";
import { downloadFile } from "../../core/file_cache/file_cache.ts";
import { keptLaunchPictures, type LaunchPictureKind } from "../../core/storage/kept_launch_pictures.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Files } from "../../platform/files.ts";
import { assetUrl } from "../../ui/images/asset_url.ts";

/** The end of an address tells its picture from the others, and fits into the name of a file. */
const nameOf = (address: string) => encodeURIComponent(address).slice(-200);

const fileOf = (kind: LaunchPictureKind, address: string) => `cache/launch/${kind}/${nameOf(address)}`;

/**
 * The pictures for the next start. They lie in plain files, each as the text of its data URL: the database behind
 * `FileCache` takes longer to load than anybody would wait for an advert. A host may keep its pictures from apps that want
 * them as files: then it is the address, and the browser has kept the picture.
 */
export const LaunchImages = {
  /** What an <img> shows; null when it hasn't come yet, or can't be had any more. */
  async find(kind: LaunchPictureKind, address: string): Promise<string | null> {
    const url = await (await Files.read(fileOf(kind, address)))?.text();
    return url && (await canBeShown(url)) ? url : null;
  },

  /** Fetches those that aren't here, and removes all others. */
  async keep(kind: LaunchPictureKind, addresses: readonly string[]): Promise<void> {
    const here: string[] = [];
    const wanted = new Set(addresses.map(nameOf));
    for (const { name } of await Files.list(`cache/launch/${kind}`))
      if (!wanted.has(name)) await Files.remove(`cache/launch/${kind}/${name}`);
    for (const address of addresses) {
      const isHere = (await LaunchImages.find(kind, address)) !== null;
      const url = isHere ? "" : await fetchPicture(webAddressOf(address));
      if (url) await Files.write(fileOf(kind, address), url);
      if (isHere || url) here.push(address);
    }
    await StorageService.write(keptLaunchPictures[kind], here);
  },
};

const webAddressOf = (address: string) => (address.startsWith("assets/") ? assetUrl(address) : address);

async function fetchPicture(address: string): Promise<string> {
  const picture = await downloadFile(address);
  if (picture) return dataUrlOf(picture);
  return (await canBeShown(address)) ? address : "";
}

async function canBeShown(url: string): Promise<boolean> {
  if (url.startsWith("data:")) return true;
  const image = new Image();
  image.src = url;
  return image.decode().then(
    () => true,
    () => false,
  );
}

const dataUrlOf = async (picture: Blob) =>
  `data:${picture.type};base64,${bytesToBase64(new Uint8Array(await picture.arrayBuffer()))}`;
