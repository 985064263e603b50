import { AppLogger } from "../core/log/app_logger.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { Session } from "../core/session.ts";
import { tellMissingFiles } from "../kit/late_files.ts";
import { showToastMessage } from "../kit/toast.ts";
import { openLogin } from "../pages/account_pages.ts";
import { MissingWorker } from "../platform/ask_worker.ts";
import { Photos } from "../platform/photos.ts";
import { PictureEditor } from "../platform/picture_editor.ts";
import { ensurePermission } from "../ui/dialogs/ensure_permission.tsx";
import { AppImage } from "../ui/images/app_image.tsx";
import { showLoadingOverlay } from "../ui/overlay/loading_overlay.tsx";
import { uploadFile } from "./upload_file.ts";

/** A picture of the phone that the backend has now, too. */
export interface PickedImage {
  url: string;
  /** In pixels. */
  width: number;
  height: number;
  file: File;
}

/** The loading sign stays until it is done. */
type OnUploaded = (image: PickedImage) => unknown;

/** Smaller files are uploaded as they are, if nothing in them could do harm. In bytes. */
const smallFile = 204_800;
const firstQuality = 85;
const firstSide = 1024;

/** Gets a picture from the phone to the backend. What goes wrong on the way, the user is told here. */
export const PhotoUtil = {
  async pickAndUpload(onUploaded: OnUploaded): Promise<void> {
    if (await ensurePermission("photos", "相册")) await upload(await Photos.pick(), onUploaded);
  },

  async takePhotoAndUpload(onUploaded: OnUploaded): Promise<void> {
    await upload(await Photos.take(), onUploaded);
  },
};

/** Nobody picks a picture twice because his login has expired. */
async function upload(file: File | null, onUploaded: OnUploaded): Promise<void> {
  if (!file) return;
  const isStillHere = AppRouter.markPlace();
  const isAtLogin = () => AppRouter.isCurrentPath(openLogin.path); // which what follows the upload may have opened
  do {
    if (Session.hasExpired && !(await Session.ensureLoggedIn())) return;
    if (!isStillHere()) return;
    await uploadOnce(file, onUploaded);
  } while (Session.hasExpired && (isStillHere() || isAtLogin()));
}

async function uploadOnce(file: File, onUploaded: OnUploaded): Promise<void> {
  const loading = showLoadingOverlay({
    mask: "rgb(0 0 0 / 20%)",
    indicator: <AppImage src="assets/images/common/loading_a.gif" width={50} height={60} />,
  });
  try {
    const picture = await readPicture(file);
    if (!picture) return;
    const url = await send(picture.bytes, picture.name);
    if (url !== null) await onUploaded({ url, file, width: picture.width, height: picture.height });
  } finally {
    loading.dispose();
  }
}

const tellMissingEditor = tellMissingFiles();

/** Null when the phone can't read it, which the user has been told. */
async function readPicture(file: File) {
  try {
    const size = await PictureEditor.measure(file);
    if (file.size <= smallFile && (await isHarmless(file))) return { ...size, bytes: file, name: file.name };
    return { ...size, bytes: await compressForUpload(file), name: file.name.replace(/(\.\w+)?$/, ".jpg") };
  } catch (error) {
    AppLogger.warning("PhotoUtil", "获取文件失败", undefined, error);
    if (error instanceof MissingWorker) tellMissingEditor();
    else showToastMessage("图片读取失败，请换一张");
    return null;
  }
}

/** A drawing may hold a script, and what a camera writes into a photograph tells everybody where it was taken. */
const isHarmless = async (file: File): Promise<boolean> =>
  !file.type.includes("svg") && !/exif/i.test(await file.text());

/** The second pass makes up for what the first left too large; what it gives is taken as it is. */
export async function compressForUpload(file: Blob): Promise<Blob> {
  const compress = (share: number) => {
    const side = Math.round(share * firstSide);
    const quality = Math.round(share * firstQuality);
    return PictureEditor.edit(file, { type: "image/jpeg", quality, maxWidth: side, maxHeight: side });
  };
  const first = await compress(1);
  return first.size <= smallFile ? first : compress(smallFile / first.size);
}

/** The picture's new address; null when it wasn't taken, which the user has been told. */
async function send(picture: Blob, name: string): Promise<string | null> {
  const { success, data: url } = await uploadFile(picture, name);
  if (success && !url) showToastMessage(url === "" ? "获取图片失败" : "上传失败");
  return url || null;
}
