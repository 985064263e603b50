/*
 * Heads a pack's page with its title, its time and number of views, and the expert behind it. The
 * card keeps no state: it draws the pack it is given and leaves the home and the chat to the
 * page's controller.
 */
import { ExpertFollowButton, PrivateMessageButton } from "../../account/follow/expert_buttons.tsx";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { RedStreakBadge } from "../badges/expert_tags.tsx";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import type { PackDetailController } from "./pack_detail_controller.ts";
import styles from "./pack_header_card.module.css";

interface PackHeaderCardProps {
  pack: ExpertPackModel;
  controller: PackDetailController;
}

/**
 * The avatar goes through the controller and doesn't open the home by itself, because the
 * controller holds back for a user who was sent here to buy. A service id of 0 means that there is
 * nobody to write to, so the message button is left out. Without a tag the badge is missing, but
 * its span remains.
 */
export const PackHeaderCard = ({ pack, controller }: PackHeaderCardProps) => (
  <section className={styles.card}>
    <h2 className={styles.title}>{pack.title}</h2>
    <p className={styles.facts}>
      <span>{formatDateWithToday(pack.updateTime, "MM-dd HH:mm")}发布</span>
      <span>{pack.uv}人浏览</span>
    </p>
    <div className={styles.expert}>
      <button
        type="button"
        aria-label={`${pack.expertName}的主页`}
        onClick={() => controller.openExpertHome()}
      >
        <ExpertAvatarImage src={pack.expertLogo} diameter={40} />
      </button>
      <span className={styles.name}>{pack.expertName}</span>
      <span className={styles.tag}>{pack.expertTag !== "" && <RedStreakBadge text={pack.expertTag} />}</span>
      {pack.csServiceId !== 0 && <PrivateMessageButton small onTap={() => controller.openServiceChat()} />}
      <ExpertFollowButton expertId={pack.expertId} recorded={pack.expertFocus} />
    </div>
  </section>
);
