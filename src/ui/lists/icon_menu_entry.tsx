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
  /** How many lines of the title there is room for. */
  titleLines?: number;
  placeholder?: string;
  fit?: CSSProperties["objectFit"];
  onTap: () => void;
}

/** A picture with its title below. Without a picture its place stays empty. */
export function IconMenuEntry({
  item,
  imageWidth,
  imageHeight,
  gap,
  titleLines = 2,
  placeholder = "assets/images/common/placeholder/placeholder_icon.png",
  fit,
  onTap,
}: IconMenuEntryProps) {
  if (item.imgUrl === "") return <span />;
  return (
    <button type="button" className={styles.entry} style={{ gap }} onClick={onTap}>
      <AppImage
        src={item.imgUrl}
        placeholder={placeholder}
        width={imageWidth}
        height={imageHeight}
        fit={fit}
      />
      <span className={styles.title} style={{ fontSize: item.fontSize, WebkitLineClamp: titleLines }}>
        {item.title}
      </span>
    </button>
  );
}
