/*
 * Shows a picture on a black sheet that a tap closes. A long press opens a second overlay with two
 * buttons, and the value with which that one closes decides whether the view saves the picture.
 */
import { useRoute } from "../../kit/page_stack_view.tsx";
import { PreviewedPicture } from "../../ui/images/previewed_picture.tsx";
import { fetchAndSavePreviewImage } from "../../ui/images/save_image.ts";
import { showAppBottomSheet, showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import styles from "./image_preview_view.module.css";

/** Shows a picture of a chat; a long press offers to save it. */
export const showImagePreview = (address: string): Promise<void> =>
  showAppBottomSheet<void>(<ImagePreviewView address={address} />, {
    label: "图片",
    barrierColour: "#000000",
    useSafeArea: false,
  });

function ImagePreviewView({ address }: { address: string }) {
  const { close } = useRoute();
  const offerToSave = async () => {
    const answer = await showAppGeneralDialog<"save">(<SavePanel />, {
      label: "图片",
      background: "#ffffff",
      barrierColour: "transparent",
    });
    // Cancelling closes the panel without a value, which fails this comparison, so nothing is
    // fetched.
    if (answer === "save") await fetchAndSavePreviewImage(address);
  };
  return <PreviewedPicture address={address} onTap={() => close()} onLongPress={offerToSave} />;
}

function SavePanel() {
  // Closes the panel's own dialog, not the preview beneath it; the value passed becomes the
  // `answer` awaited there.
  const { close } = useRoute();
  return (
    <div className={styles.panel}>
      <button type="button" onClick={() => close("save")}>
        保存图片
      </button>
      <button type="button" className={styles.cancel} onClick={() => close()}>
        取消
      </button>
    </div>
  );
}
