import { ExpertFollowButton, PrivateMessageButton } from "../../account/follow/expert_buttons.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { BackArrowButton } from "../../ui/bars/back_arrow_button.tsx";
import type { HeadController } from "../../ui/collapsing/head_controller.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import styles from "./expert_home_bar.module.css";
import type { ExpertHomeController } from "./expert_home_controller.ts";
import type { ExpertHomeInfoModel } from "./expert_home_models.ts";

interface ExpertHomeBarProps {
  home: ExpertHomeController;
  profile: ExpertHomeInfoModel;
  head: HeadController;
}

/** So far before the head's end the bar takes over whose home it is. */
const titleDistance = 20;
/** So far before the head's end its picture gives way to a plain colour. */
const colourDistance = titleDistance + 40;

function lookOver({ gone, way }: HeadController): "clear" | "picture" | "plain" {
  if (gone === 0) return "clear";
  return gone > way - colourDistance ? "plain" : "picture";
}

/** Follows the expert, and says so. */
export const HomeFollowButton = ({
  home,
  ...look
}: {
  home: ExpertHomeController;
  small?: boolean;
  onColour?: boolean;
}) => (
  <ExpertFollowButton
    {...look}
    expertId={home.args.expertId}
    recorded={home.profile?.isFocus ?? 0}
    onTap={() => home.toggleFollow()}
  />
);

/** What stays of the head: the way back and, once the head has gone, the expert in one line. */
export function ExpertHomeBar({ home, profile, head }: ExpertHomeBarProps) {
  const look = useEmitter(head.changes, () => lookOver(head));
  const hasTitle = useEmitter(head.changes, () => head.way > 0 && head.gone > head.way - titleDistance);
  const { userLogo, userName, csServiceId } = profile;
  return (
    <header className={styles.bar} data-look={look}>
      <div className={styles.picture}>
        <AppImage src="assets/images/expert/expert_home_header.png" width="100%" height={137} />
      </div>
      <BackArrowButton />
      {hasTitle && (
        <div className={styles.expert}>
          <ExpertAvatarImage src={userLogo} diameter={26} />
          <span className={styles.name}>{userName}</span>
          {csServiceId > 0 && <PrivateMessageButton small onColour onTap={() => home.openPrivateChat()} />}
          <HomeFollowButton home={home} small onColour />
        </div>
      )}
    </header>
  );
}
