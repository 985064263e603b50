import type { ReactNode } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { assetUrl } from "../images/asset_url.ts";
import { BackArrowButton } from "./back_arrow_button.tsx";
import { BarAction } from "./bar_action.tsx";
import styles from "./bars.module.css";

interface CommonAppBarProps {
  title?: ReactNode;
  /** At the right end. */
  actions?: ReactNode;
  background?: string;
  /** Of the title and the way back. */
  colour?: string;
}

/** The bar at the top of a page, with the way back. Under a main tab there is none. */
export const CommonAppBar = ({
  title,
  actions,
  background = "#ffffff",
  colour = "var(--text)",
}: CommonAppBarProps) => (
  <header className={styles.bar} style={{ color: colour, background }}>
    {useRoute().isFirst ? <span /> : <BackArrowButton tint={colour} />}
    {title ? <h1 className={styles.title}>{title}</h1> : <span />}
    <div className={styles.actions}>{actions}</div>
  </header>
);

/** For pages with a picture behind the bar: only the way back, in white. */
export const TransparentAppBar = () => (
  <header className={`${styles.bar} ${styles.transparent}`}>
    <BackArrowButton />
  </header>
);

/** For a step of its own, such as signing in: only a cross. */
export const CloseAppBar = ({ onClose }: { onClose: () => void }) => (
  <header className={`${styles.bar} ${styles.transparent}`}>
    <BarAction label="关闭" onTap={onClose}>
      <img src={assetUrl("assets/images/common/close_black.png")} alt="" width={18} height={18} />
    </BarAction>
  </header>
);
