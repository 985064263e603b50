/*
 * Opens a black dialog that shows a picture while a copy for saving is prepared. `usePrepared`
 * takes the given blob, or fetches and stamps what lies at the address, and returns it with an
 * object URL that then replaces the address on screen. The same blob goes to the gallery, so what
 * is saved is what is seen. If preparing fails, the address stays on screen and there is no save
 * button.
 */
import { useEffect, useState } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { Spinner } from "../controls/spinner.tsx";
import { showAppDialog } from "../overlay/app_overlays.tsx";
import { assetUrl } from "./asset_url.ts";
import styles from "./image_preview.module.css";
import { PreviewedPicture } from "./previewed_picture.tsx";
import { addWatermarkToImage, fetchShownPicture, saveImageBytesToGallery } from "./save_image.ts";

interface CachedImagePreviewProps {
  address: string;
  /** Shown as it is, in place of what lies at the address. */
  picture?: Blob;
}

/** Shows a picture as large as the screen allows, to be saved with the user's watermark. */
export const showCachedImagePreview = (address: string, picture?: Blob): Promise<void> =>
  showAppDialog<void>(<CachedImagePreview address={address} picture={picture} />, {
    label: "图片",
    barrierColour: "#000000",
    useSafeArea: false,
  });

function CachedImagePreview({ address, picture }: CachedImagePreviewProps) {
  const { close } = useRoute();
  const { prepared, isPreparing } = usePrepared(address, picture);
  return (
    <>
      <PreviewedPicture address={prepared?.url ?? address} isCovered={isPreparing} onTap={() => close()} />
      {isPreparing && (
        <div className={styles.preparing} role="status">
          <Spinner />
          图片加载中...
        </div>
      )}
      <div className={styles.buttons}>
        <button type="button" className={styles.button} aria-label="关闭图片" onClick={() => close()}>
          <img src={assetUrl("assets/images/common/close_white.png")} alt="" width={22} height={22} />
        </button>
        {prepared && (
          <button
            type="button"
            className={styles.button}
            aria-label="保存图片"
            onClick={() => saveImageBytesToGallery(prepared.picture)}
          >
            <img src={assetUrl("assets/images/common/save_white.png")} alt="" width={22} height={22} />
          </button>
        )}
      </div>
    </>
  );
}

/** The picture with its watermark. One whose host keeps it from apps can be looked at, but not saved. */
function usePrepared(address: string, given: Blob | undefined) {
  // Stays null after a failure, which is what keeps the save button away.
  const [prepared, setPrepared] = useState<{ picture: Blob; url: string } | null>(null);
  // Ends after a failure, too, so that the picture is uncovered even if it can't be saved.
  const [isPreparing, setPreparing] = useState(true);
  useEffect(() => {
    let url = "";
    // Set by the cleanup, while a request may still be under way.
    let isGone = false;
    const prepare = async () => {
      try {
        const picture = given ?? (await addWatermarkToImage(await fetchShownPicture(address)));
        // An object URL made after the cleanup would never be revoked.
        if (isGone) return;
        url = URL.createObjectURL(picture);
        setPrepared({ picture, url });
      } catch (error) {
        console.log(`读取缓存图片失败：${error}`);
      }
      setPreparing(false);
    };
    void prepare();
    return () => {
      isGone = true;
      // Until it is revoked, the URL keeps the blob in memory.
      URL.revokeObjectURL(url);
    };
  }, [address, given]);
  return { prepared, isPreparing };
}
