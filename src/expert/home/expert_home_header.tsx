/*
 * Draws the head of an expert's page: a picture, a card of notices, tags, leagues, introduction
 * and packs, and a row with the avatar, the name and the buttons. The parts are all fed by the
 * same pair of props, the controller for actions and the profile for what is shown, and none of
 * them stores anything itself. Live rooms and the private chat are opened through the controller,
 * while the leagues open their pages directly. Parts of the card without content are left out, and
 * two show rules can hide the tags and the leagues even when there are some.
 */
import { PrivateMessageButton } from "../../account/follow/expert_buttons.tsx";
import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import { openExpertLeagues, openLeaguePlans } from "../../pages/expert_pages.ts";
import { formatCountWan } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { RedStreakBadge } from "../badges/expert_tags.tsx";
import { ExpertLive, ExpertLiveBadge } from "../badges/live_badge.tsx";
import { HomeFollowButton } from "./expert_home_bar.tsx";
import type { ExpertHomeController } from "./expert_home_controller.ts";
import styles from "./expert_home_header.module.css";
import { type ExpertHomeInfoModel, leagueKey } from "./expert_home_models.ts";
import { LiveNoticeCards } from "./live_notice_cards.tsx";
import { ExpertPackRow } from "./pack_row.tsx";

interface ExpertHomeHeaderProps {
  home: ExpertHomeController;
  /**
   * Passed beside the controller because the controller's own profile can still be null; whoever
   * draws the head has checked that already.
   */
  profile: ExpertHomeInfoModel;
}

/** Who the expert is. */
export function ExpertHomeHeader({ home, profile }: ExpertHomeHeaderProps) {
  // Both rules are hooks, so they are read up here and not inside the conditions below, where an
  // empty list would skip one and change the order of hooks between renders.
  const showsTags = useShowRule(ShowRuleKey.expertRecords);
  const showsLeagues = useShowRule(ShowRuleKey.expertLeagues);
  const { tagList, leagueTop, introduction, packList } = profile;
  return (
    <div className={styles.head}>
      <AppImage
        src="assets/images/expert/expert_home_header.png"
        width="100%"
        height={137}
        className={styles.picture}
      />
      <div className={styles.card} data-above-plans={profile.plan === 1}>
        <LiveNoticeCards rooms={home.rooms.data ?? []} onOpen={(roomId) => home.openLive(roomId)} />
        {showsTags && tagList.length > 0 && (
          // biome-ignore lint/a11y/noNoninteractiveTabindex: so that the keyboard can scroll it
          <div className={`${styles.sideways} ${styles.tags}`} tabIndex={0}>
            {tagList.map((tag) => (
              <RedStreakBadge key={tag} text={tag} />
            ))}
          </div>
        )}
        {showsLeagues && leagueTop.length > 0 && <GoodLeagues home={home} profile={profile} />}
        {introduction !== "" && <p className={styles.introduction}>{introduction}</p>}
        <ExpertPackRow packs={packList} />
      </div>
      <AvatarRow home={home} profile={profile} />
    </div>
  );
}

/**
 * The avatar doubles as the way into the live room. It calls openLive without a room id, whereas
 * the notice cards name the room that was tapped. A name of 8 characters is marked as long, one of
 * 7 is not, and a csServiceId of 0 leaves out the message button.
 */
function AvatarRow({ home, profile }: ExpertHomeHeaderProps) {
  const { userLogo, userName, fansCnt, csServiceId, live } = profile;
  // Any other value of live counts as no live room: the button is then disabled, the badge is gone
  // and the alternative text names a plain avatar.
  const hasLive = live === ExpertLive.announced || live === ExpertLive.onAir;
  return (
    <div className={styles.avatar_row}>
      <button type="button" className={styles.avatar} disabled={!hasLive} onClick={() => home.openLive()}>
        <ExpertAvatarImage src={userLogo} diameter={76} alt={hasLive ? "进入直播间" : "头像"} />
        {hasLive && (
          <span className={styles.live}>
            <ExpertLiveBadge live={live} />
          </span>
        )}
      </button>
      <div className={styles.who}>
        <h1 className={styles.name} data-long={userName.length > 7}>
          {userName}
        </h1>
        <span className={styles.fans}>粉丝 {formatCountWan(fansCnt)}</span>
      </div>
      <div className={styles.buttons}>
        {csServiceId > 0 && <PrivateMessageButton onTap={() => home.openPrivateChat()} />}
        <HomeFollowButton home={home} />
      </div>
    </div>
  );
}

function GoodLeagues({ home, profile }: ExpertHomeHeaderProps) {
  // The id is taken from the arguments of the page and set after the spread, so it wins over the
  // profile's own, which the model declares as unread. In the taps below the league is spread
  // last, so its fields win over any of the same name here.
  const expert = { ...profile, expertId: home.args.expertId };
  return (
    <div className={styles.leagues}>
      <span>擅长联赛：</span>
      <div className={styles.sideways}>
        {profile.leagueTop.map((league) => (
          <button
            key={leagueKey(league)}
            type="button"
            className={styles.league}
            onClick={() => openLeaguePlans({ ...expert, ...league })}
          >
            {league.leagueName}
            <AppImage src="assets/images/common/arrow/arrow_right_red.png" width={12} />
          </button>
        ))}
      </div>
      <button type="button" className={styles.all_leagues} onClick={() => openExpertLeagues(expert)}>
        全部
        <AppImage src="assets/images/expert/expert_rank_arrow_right.png" width={12} />
      </button>
    </div>
  );
}
