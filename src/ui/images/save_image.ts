import { Session } from "../../core/session.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { Photos } from "../../platform/photos.ts";
import { PictureEditor } from "../../platform/picture_editor.ts";
import { showLoadingOverlay } from "../overlay/loading_overlay.tsx";

/** Downloads a picture, writes over it whose it is, and keeps it on the phone. True when it is there. */
export async function saveImageUrlToGallery(address: string): Promise<boolean> {
  const loading = showLoadingOverlay({ status: "下载中..." });
  const picture = await fetchShownPicture(address)
    .then(addWatermarkToImage)
    .catch(() => null);
  loading.dispose();
  if (picture) return saveImageBytesToGallery(picture);
  showToastMessage("保存相册失败");
  return false;
}

export async function saveImageBytesToGallery(picture: Blob): Promise<boolean> {
  const isSaved = await Photos.save(picture).then(
    () => true,
    () => false,
  );
  showToastMessage(isSaved ? "保存相册成功" : "保存相册失败");
  return isSaved;
}

/** Keeps a picture that is on the screen as it is, if need be without a network. */
export async function fetchAndSavePreviewImage(address: string): Promise<void> {
  const loading = showLoadingOverlay();
  try {
    await Photos.save(await fetchShownPicture(address));
    showToastMessage("图片保存成功");
  } catch (error) {
    console.log(`保存图片失败: ${error}`);
    showToastMessage("图片保存失败");
  } finally {
    loading.dispose();
  }
}

/** A picture that can't be written on stays as it is. */
export async function addWatermarkToImage(picture: Blob): Promise<Blob> {
  const { userId } = Session;
  if (userId.length <= 6) return picture;
  try {
    return await PictureEditor.edit(picture, { type: "image/png", watermark: userId.slice(-6) });
  } catch (error) {
    console.log(`水印添加失败：${error}`);
    return picture;
  }
}

/** Takes what the browser has already. Fails where another host keeps its pictures from apps. */
export async function fetchShownPicture(address: string): Promise<Blob> {
  const response = await fetch(address, { cache: "force-cache" }).catch(() =>
    fetch(address, { cache: "reload" }),
  );
  if (!response.ok) throw new Error(`Status ${response.status}`);
  const picture = await response.blob();
  // A host may answer with a page in place of a picture that it hasn't got.
  if (picture.type.startsWith("text/html")) throw new Error("No picture");
  return picture;
}
