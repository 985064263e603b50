/*
 * Draws the three best places of a ranking side by side from the controller's `podium` list. Each
 * slot holds either a `PodiumExpert` or, when the ranking is too short, a `FreePlace` with the
 * same frame and avatar size. Taps on an avatar go back to the controller, while the follow button
 * works from the expert's record alone.
 */
import { assetBackground } from "../../ui/images/asset_background.ts";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { ExpertLive, ExpertLiveBadge } from "../badges/live_badge.tsx";
import type { ExpertRankController } from "./expert_rank_controller.ts";
import styles from "./podium.module.css";
import { OnSaleTag, type RankedExpertProps, RankFollowButton } from "./rank_views.tsx";

/** The first three, with the best in the middle. */
export const ExpertRankPodium = ({ ranking }: { ranking: ExpertRankController }) => (
  <div className={styles.podium}>
    {[2, 1, 3].map((place) => {
      // Places count from 1 and the list from 0, so the order 2, 1, 3 reads the indices 1, 0, 2.
      // With one expert, indices 1 and 2 give undefined and those slots stay free.
      const expert = ranking.podium[place - 1];
      return (
        <div
          key={place}
          className={styles.slot}
          data-place={place}
          style={assetBackground(`assets/images/expert/expert_rank_top_${Math.min(place, 2)}.png`)}
        >
          {expert ? (
            <PodiumExpert place={place} expert={expert} ranking={ranking} />
          ) : (
            <FreePlace place={place} />
          )}
        </div>
      );
    })}
  </div>
);

/**
 * Each place has a frame of its own, whereas the slot's background above is shared by places 2 and
 * 3.
 */
const frameOf = (place: number) => assetBackground(`assets/images/expert/expert_rank_avatar_bg${place}.png`);
/**
 * Both callers take off 2, so the picture itself is 66 wide in first place and 62 in the others.
 */
const avatarSize = (place: number) => (place === 1 ? 68 : 64);

/**
 * The follow button stands beside the avatar's button, since HTML allows no button within another.
 * An expert who is on air shows the live badge instead of the "TOP" line.
 */
const PodiumExpert = ({ place, expert, ranking }: RankedExpertProps) => (
  <>
    <div className={styles.top}>
      {expert.live === ExpertLive.onAir ? <ExpertLiveBadge live={expert.live} /> : `TOP ${place}`}
    </div>
    <button
      type="button"
      aria-label={`${expert.userName} ${expert.show1}${expert.show2}`}
      className={styles.avatar}
      style={frameOf(place)}
      onClick={() => ranking.openExpert(expert)}
    >
      <span className={styles.ring}>
        <ExpertAvatarImage src={expert.userLogo} diameter={avatarSize(place) - 2} />
      </span>
      <span
        className={styles.figure}
        style={assetBackground(`assets/images/expert/expert_rank_tag_bg${place}.png`)}
      >
        {expert.show1}
        <small>{expert.show2}</small>
      </span>
    </button>
    <div className={styles.name}>{expert.userName}</div>
    <RankFollowButton expert={expert} />
    <div className={styles.sale}>
      <OnSaleTag count={expert.cnt} />
    </div>
  </>
);

/**
 * The avatar is a plain `div` here, because there is nobody to open, follow or buy from.
 */
const FreePlace = ({ place }: { place: number }) => (
  <>
    <div className={styles.top}>TOP {place}</div>
    <div className={styles.avatar} style={frameOf(place)}>
      <span className={styles.ring}>
        <ExpertAvatarImage src="" diameter={avatarSize(place) - 2} />
      </span>
    </div>
    <div className={styles.name}>虚位以待</div>
  </>
);
