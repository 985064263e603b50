import { AppImage } from "../../ui/images/app_image.tsx";
import type { RecoveringStream } from "../player/recovering_stream.ts";
import styles from "./network_unstable_tip.module.css";

/** Shown while the stream says so; the user can close it until the network is bad once more. */
export const NetworkUnstableTip = ({ stream }: { stream: RecoveringStream }) => (
  <div className={styles.tip} role="status">
    <span className={styles.text}>当前网络环境不稳定，请检查网络设置</span>
    <button
      type="button"
      aria-label="关闭提示"
      className={styles.close}
      onClick={() => stream.dismissNetworkTip()}
    >
      <AppImage src="assets/images/common/close_white.png" width={16} />
    </button>
  </div>
);
