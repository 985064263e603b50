import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { Photos } from "../../platform/photos.ts";
import { PictureEditor } from "../../platform/picture_editor.ts";
import { showChoiceSheet } from "../dialogs/choice_sheet.tsx";
import { showLoadingOverlay } from "../overlay/loading_overlay.tsx";

/** Downloads a picture, writes over it whose it is, and keeps it on the phone. True when it is there. */
export async function saveImageUrlToGallery(address: string): Promise<boolean> {
  const isStillHere = AppRouter.markPlace();
  const loading = showLoadingOverlay({ status: "下载中..." });
  const picture = await fetchShownPicture(address)
    .then(addWatermarkToImage)
    .catch(() => null);
  loading.dispose();
  if (picture) return saveImageBytesToGallery(picture, isStillHere);
  showToastMessage("保存相册失败");
  return false;
}

/** `isStillHere` has to remember where the user was when he asked for it. */
export async function saveImageBytesToGallery(
  picture: Blob,
  isStillHere = AppRouter.markPlace(),
): Promise<boolean> {
  try {
    const isSaved = await keepOnPhone(picture, isStillHere);
    if (isSaved) showToastMessage("保存相册成功");
    return isSaved;
  } catch {
    showToastMessage("保存相册失败");
    return false;
  }
}

/** False when the user turns back. His tap may be too long ago for a phone that asks him where to: then he taps again. */
async function keepOnPhone(picture: Blob, isStillHere: () => boolean): Promise<boolean> {
  try {
    return await Photos.save(picture);
  } catch (error) {
    if ((error as DOMException).name !== "NotAllowedError" || !isStillHere()) throw error;
    return !!(await showChoiceSheet(["保存图片"], { label: "图片" })) && Photos.save(picture);
  }
}

/** Keeps a picture that is on the screen as it is, if need be without a network. */
export async function fetchAndSavePreviewImage(address: string): Promise<void> {
  const isStillHere = AppRouter.markPlace();
  const loading = showLoadingOverlay();
  try {
    const picture = await fetchShownPicture(address).finally(() => loading.dispose());
    if (await keepOnPhone(picture, isStillHere)) showToastMessage("图片保存成功");
  } catch (error) {
    console.log(`保存图片失败: ${error}`);
    showToastMessage("图片保存失败");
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
