import { ExpertAvatarImage } from "../../../ui/images/logo_images.tsx";
import styles from "./live_expert_avatar.module.css";

interface LiveExpertAvatarProps {
  logo: string;
  isLive: boolean;
}

/** The expert who comments on a match in a live room; a red ring beats while the room is on air. */
export const LiveExpertAvatar = ({ logo, isLive }: LiveExpertAvatarProps) => (
  <span className={isLive ? `${styles.avatar} ${styles.live}` : styles.avatar}>
    <ExpertAvatarImage src={logo} diameter={20} />
  </span>
);
