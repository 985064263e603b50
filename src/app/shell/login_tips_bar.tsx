import { useUserService } from "../../account/user_service.ts";
import { Session } from "../../core/session.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import styles from "./login_tips_bar.module.css";

interface LoginTipsBarProps {
  show: boolean;
  onClose: () => void;
}

/** Invites a visitor to sign in. */
export function LoginTipsBar({ show, onClose }: LoginTipsBarProps) {
  const { loggedIn } = useUserService();
  if (!show || loggedIn) return null;
  return (
    <aside className={styles.bar}>
      <AppImage src="assets/images/login/login_tips_logo.png" width={22} />
      <span className={styles.text}>登录享受更多个性化服务</span>
      <button type="button" className={styles.login} onClick={() => Session.ensureLoggedIn()}>
        立即登录
      </button>
      <button type="button" className={styles.close} aria-label="关闭" onClick={onClose}>
        <AppImage src="assets/images/login/login_tips_close.png" width={16} />
      </button>
    </aside>
  );
}
