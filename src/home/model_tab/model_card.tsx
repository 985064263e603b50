import type { ReactNode } from "react";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { AiModelSectionModel } from "./model_api.ts";
import styles from "./model_card.module.css";

interface ModelCardProps {
  model: AiModelSectionModel;
  /** Beside the name. */
  note?: ReactNode;
  onMore: () => void;
  children: ReactNode;
}

/** The frame of what a model has found. */
export const ModelCard = ({ model: { logo, name }, note, onMore, children }: ModelCardProps) => (
  <section className={styles.card} aria-label={name}>
    <button type="button" className={styles.header} onClick={onMore}>
      <AppImage
        src={logo}
        width={26}
        height={26}
        className={styles.logo}
        placeholder="assets/images/common/placeholder/placeholder_icon.png"
      />
      <b>{name}</b>
      <span className={styles.note}>{note}</span>
      <span className={styles.more}>
        查看
        <AppImage src="assets/images/home/home_model_arrow_right.png" width={12} />
      </span>
    </button>
    {children}
  </section>
);
