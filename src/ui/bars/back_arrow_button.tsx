import { useRoute } from "../../kit/page_stack_view.tsx";
import { AppImage } from "../images/app_image.tsx";
import { BarAction } from "./bar_action.tsx";
import styles from "./bars.module.css";

interface BackArrowButtonProps {
  tint?: string;
  /** In place of closing the page. */
  onTap?: () => void;
}

export function BackArrowButton({ tint = "#ffffff", onTap }: BackArrowButtonProps) {
  const route = useRoute();
  const goBack = () => {
    if (route.mayLeave()) route.close();
  };
  return (
    <BarAction label="返回" onTap={onTap ?? goBack}>
      <span className={styles.arrow} style={{ color: tint }}>
        <AppImage src="assets/images/common/arrow/arrow_left.png" width={24} />
      </span>
    </BarAction>
  );
}
