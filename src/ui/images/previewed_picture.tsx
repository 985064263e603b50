import { useState } from "react";
import { Spinner } from "../controls/spinner.tsx";
import styles from "./image_preview.module.css";
import { useLostPicture } from "./lost_pictures.ts";
import { Zoomable } from "./zoomable.tsx";

interface PreviewedPictureProps {
  address: string;
  /** What lies over the picture says already that it is on its way. */
  isCovered?: boolean;
  onTap: () => void;
  onLongPress?: () => void;
}

/** A picture as large as the screen allows, to be zoomed. */
export function PreviewedPicture({ address, isCovered = false, ...actions }: PreviewedPictureProps) {
  const [isThere, setThere] = useState(false);
  const lost = useLostPicture(address);
  const state = lost.isMissing ? "missing" : isThere ? "there" : "loading";
  return (
    <>
      <Zoomable {...actions}>
        <img
          className={styles.picture}
          data-state={state}
          src={lost.isMissing ? undefined : address}
          alt=""
          draggable={false}
          onLoad={() => {
            lost.onLoad();
            setThere(true);
          }}
          onError={lost.onError}
        />
      </Zoomable>
      {state !== "there" && !isCovered && (
        <div className={styles.waiting} role="status">
          {state === "loading" ? <Spinner size={40} /> : "图片加载失败"}
        </div>
      )}
    </>
  );
}
