import type { ReactNode } from "react";
import { AppImage } from "../images/app_image.tsx";
import styles from "./settings_card.module.css";

/** Rows on white. */
export const SettingsCard = ({ children }: { children: ReactNode }) => (
  <section className={styles.card}>{children}</section>
);

interface SettingsRowProps {
  /** One of the app's own pictures, before the title. */
  icon?: string;
  title: string;
  value?: string;
  /** A row that does something has an arrow. */
  onTap?: () => void;
}

export function SettingsRow({ icon, title, value, onTap }: SettingsRowProps) {
  const content = (
    <>
      {icon && <AppImage src={icon} width={20} />}
      {title}
      <span className={styles.value}>{value}</span>
    </>
  );
  if (!onTap) return <div className={styles.row}>{content}</div>;
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      {content}
      <AppImage className={styles.arrow} src="assets/images/common/arrow/arrow_right.png" width={24} />
    </button>
  );
}

/** A card that is one button. */
export const SettingsAction = ({ title, onTap }: { title: string; onTap: () => void }) => (
  <SettingsCard>
    <button type="button" className={styles.action} onClick={onTap}>
      {title}
    </button>
  </SettingsCard>
);
