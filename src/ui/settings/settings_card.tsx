import type { ReactNode } from "react";
import { CustomSwitch } from "../controls/switch.tsx";
import { AppImage } from "../images/app_image.tsx";
import styles from "./settings_card.module.css";

/** Rows on white. */
export const SettingsCard = ({ children }: { children: ReactNode }) => (
  <section className={styles.card}>{children}</section>
);

interface SettingsRowProps {
  /** A picture before the title. */
  icon?: string;
  title: string;
  value?: ReactNode;
  /** Marks the row with a red dot. */
  hasNews?: boolean;
  /** A row that does something has an arrow. */
  onTap?: () => void;
}

export function SettingsRow({ icon, title, value, hasNews, onTap }: SettingsRowProps) {
  const content = (
    <>
      {icon && <AppImage src={icon} width={20} fit="contain" />}
      {title}
      {hasNews && <i className={styles.news} role="img" aria-label="有更新" />}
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

interface SettingsSwitchProps {
  title: string;
  /** It switches the rows below it. */
  isHeading?: boolean;
  /** Explains the row in smaller letters. */
  note?: string;
  /** For a switch among rows of another kind. */
  isSmall?: boolean;
  value: boolean;
  onChanged: (value: boolean) => void;
}

/** A tap anywhere on the row switches. */
export const SettingsSwitch = ({
  title,
  isHeading,
  note,
  isSmall = false,
  value,
  onChanged,
}: SettingsSwitchProps) => (
  // biome-ignore lint/a11y/noLabelWithoutControl: the switch is its control
  <label className={`${styles.row} ${styles.switch} ${isSmall ? styles.small : ""}`}>
    <span className={styles.texts}>
      {isHeading ? <strong>{title}</strong> : title}
      {note && <small>{note}</small>}
    </span>
    <CustomSwitch label={title} value={value} onChanged={onChanged} />
  </label>
);

/** Explains the rows above it. */
export const SettingsNote = ({ children }: { children: ReactNode }) => (
  <p className={styles.note}>{children}</p>
);

/** A card that is one button. */
export const SettingsAction = ({ title, onTap }: { title: string; onTap: () => void }) => (
  <SettingsCard>
    <button type="button" className={styles.action} onClick={onTap}>
      {title}
    </button>
  </SettingsCard>
);
