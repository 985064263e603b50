import { AppRouter } from "../../../core/navigation/app_router.ts";
import { useRoute } from "../../../kit/page_stack_view.tsx";
import { AppImage } from "../../../ui/images/app_image.tsx";
import styles from "./activity_alert.module.css";

export interface ExpertActivityAlertModel {
  imgUrl: string;
  /** The jump behind the picture, as the server writes it; empty when there is none. */
  href: string;
  width: number;
  height: number;
}

/** A picture over the page that leads to an activity. */
export function ExpertActivityAlertView({ imgUrl, href, width, height }: ExpertActivityAlertModel) {
  const route = useRoute();
  const openActivity = () => {
    route.close();
    AppRouter.pushJson(href, { requireLogin: true });
  };
  return (
    <div className={styles.alert}>
      <button type="button" aria-label="查看活动" disabled={href === ""} onClick={openActivity}>
        <AppImage src={imgUrl} width={width} height={height} fit="contain" />
      </button>
      <button type="button" aria-label="关闭" onClick={() => route.close()}>
        <AppImage src="assets/images/common/close_white.png" width={24} />
      </button>
    </div>
  );
}
