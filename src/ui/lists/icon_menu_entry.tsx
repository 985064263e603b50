import type { CSSProperties } from "react";
import { AppImage } from "../images/app_image.tsx";
import styles from "./icon_menu.module.css";

export interface IconMenuItem {
  imgUrl: string;
  title: string;
  /** Of the title. */
  fontSize?: number;
}

interface IconMenuEntryProps {
  item: IconMenuItem;
  imageWidth: number;
  imageHeight: number;
  /** Between picture and title. */
  gap: number;
  placeholder?: string;
  fit?: CSSProperties["objectFit"];
  onTap: () => void;
}

/** A picture with its title below. Without a picture there is no entry. */
export function IconMenuEntry({
  item,
  imageWidth,
  imageHeight,
  gap,
  placeholder,
  fit,
  onTap,
}: IconMenuEntryProps) {
  if (item.imgUrl === "") return null;
  return (
    <button type="button" className={styles.entry} style={{ gap }} onClick={onTap}>
      <AppImage
        src={item.imgUrl}
        placeholder={placeholder}
        width={imageWidth}
        height={imageHeight}
        fit={fit}
      />
      <span className={styles.title} style={{ fontSize: item.fontSize }}>
        {item.title}
      </span>
    </button>
  );
}
