import { AppImage } from "./app_image.tsx";
import styles from "./living_icon.module.css";

interface LivingIconProps {
  src: string;
  width: number;
  alt?: string;
}

/** The sign of something that is on air now. */
export const LivingIcon = (icon: LivingIconProps) => <AppImage {...icon} className={styles.living} />;
