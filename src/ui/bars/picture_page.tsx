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
  children: ReactNode;
}

/** A page with a picture behind its bar. */
export const PicturePage = ({ picture, pictureHeight, children, ...bar }: PicturePageProps) => (
  <div className={styles.page}>
    <AppImage src={picture} width="100%" height={pictureHeight} className={styles.picture} />
    <CommonAppBar {...bar} background="transparent" />
    {children}
  </div>
);
