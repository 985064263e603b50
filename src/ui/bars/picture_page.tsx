import type { ReactNode } from "react";
import { AppImage } from "../images/app_image.tsx";
import { CommonAppBar } from "./common_app_bar.tsx";
import styles from "./picture_page.module.css";

interface PicturePageProps {
  title?: ReactNode;
  /** At the right end of the bar. */
  actions?: ReactNode;
  /** Of the title and the way back. */
  colour?: string;
  /** One of the app's own pictures. */
  picture: string;
  pictureHeight: number;
  /** In place of a picture that is late: light texts need a dark one. */
  ground?: string;
  children: ReactNode;
}

/** A page with a picture behind its bar. */
export const PicturePage = ({
  picture,
  pictureHeight,
  ground = "var(--background)",
  children,
  ...bar
}: PicturePageProps) => (
  <div
    className={styles.page}
    style={{ background: `linear-gradient(${ground}, var(--background) ${pictureHeight}px)` }}
  >
    <AppImage src={picture} width="100%" height={pictureHeight} className={styles.picture} />
    <CommonAppBar {...bar} background="transparent" />
    {children}
  </div>
);
