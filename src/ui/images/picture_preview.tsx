import { useRoute } from "../../kit/page_stack_view.tsx";
import { showAppDialog } from "../overlay/app_overlays.tsx";
import { AppImage } from "./app_image.tsx";
import styles from "./picture_preview.module.css";

/** Shows a picture as large as the screen allows, until it is tapped. */
export const showPicturePreview = (address: string): Promise<void> =>
  showAppDialog<void>(<PicturePreview address={address} />, {
    label: "图片",
    barrierColour: "#000000",
    useSafeArea: false,
  });

function PicturePreview({ address }: { address: string }) {
  const { close } = useRoute();
  return (
    <button type="button" aria-label="关闭图片" className={styles.preview} onClick={() => close()}>
      <AppImage src={address} width="100%" height="100%" fit="contain" />
    </button>
  );
}
