/*
 * Draws the open head of a match over the background of its sport. MatchHeaderPanel puts the two
 * teams to the left and right of a centre, which holds a countdown while the match is ahead and
 * the score after that, with the notes below. Under them WaysToWatch offers buttons that go to the
 * controller or to the live room. HeaderFrame can also stand without children, as it does while
 * the page is loading.
 */
import type { ReactNode } from "react";
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { useView } from "../../../kit/use_controller.tsx";
import { openLiveRoom } from "../../../pages/live_pages.ts";
import { MovingPart } from "../../../ui/collapsing/collapsing_head.tsx";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { assetUrl } from "../../../ui/images/asset_url.ts";
import { LivingIcon } from "../../../ui/images/living_icon.tsx";
import type { MatchDetailController } from "../match_detail_controller.ts";
import type { MatchFacts, SideFacts } from "../match_facts.ts";
import styles from "./header_panels.module.css";
import { RunningMinute } from "./running_minute.tsx";

/** The room of the open head, with the picture of the sport behind it. */
export const HeaderFrame = ({ sport, children }: { sport: MatchSportsType; children?: ReactNode }) => (
  <div className={styles.panel}>
    <MovingPart className={styles.background}>
      <img
        src={assetUrl(
          sport === MatchSportsType.football
            ? "assets/images/match/common/match_home_bg.png"
            : "assets/images/match/common/match_home_bg_red.png",
        )}
        alt=""
      />
    </MovingPart>
    {children}
  </div>
);

/** The open head: the teams, how the match stands, and the ways to watch it. */
export function MatchHeaderPanel({ match, facts }: { match: MatchDetailController; facts: MatchFacts }) {
  const isFootball = match.sport === MatchSportsType.football;
  // Each note is its own React key, so the notes of one match have to differ from one another.
  return (
    <HeaderFrame sport={match.sport}>
      <MovingPart className={`${styles.teams} ${isFootball ? styles.football : styles.basketball}`}>
        <Team side={facts.sides[0]} />
        <div className={styles.centre}>
          {facts.isAhead ? <Countdown match={match} /> : <Score facts={facts} />}
          {facts.notes.length > 0 && (
            <p className={styles.notes}>
              {facts.notes.map((note) => (
                <span key={note}>{note}</span>
              ))}
            </p>
          )}
        </div>
        <Team side={facts.sides[1]} />
      </MovingPart>
      <WaysToWatch match={match} facts={facts} />
    </HeaderFrame>
  );
}

const Team = ({ side: { name, logo, label } }: { side: SideFacts }) => (
  <div className={styles.team}>
    <AppImage
      src={logo}
      placeholder="assets/images/common/placeholder/placeholder_match_logo.png"
      width={48}
      fit="contain"
    />
    <span className={styles.name}>{name}</span>
    <span className={styles.label}>{label}</span>
  </div>
);

function Countdown({ match }: { match: MatchDetailController }) {
  // The countdown has a component and a view name of its own, so that its text can change without
  // the whole panel being tied to it.
  useView(match, "match_countdown");
  return (
    <div className={styles.countdown}>
      <span>距开赛</span>
      <b>{match.countdownText}</b>
    </div>
  );
}

/**
 * A minute goes before the state text and also switches on the running style. The left score alone
 * decides between "vs" and numbers: "" gives "vs", while "0" is a text that isn't empty and gives
 * "0 - 0" when the right one is "0" too.
 */
function Score({ facts: { sides, minute, stateText, halfScore } }: { facts: MatchFacts }) {
  const [left, right] = sides;
  return (
    <>
      <span className={`${styles.state} ${minute ? styles.running : ""}`}>
        {minute ? <RunningMinute minute={minute} /> : stateText}
      </span>
      {left.score === "" ? (
        <b className={styles.versus}>vs</b>
      ) : (
        <b className={styles.score} role="status">
          {left.score} - {right.score}
        </b>
      )}
      {halfScore && <span className={styles.half}>{halfScore}</span>}
    </>
  );
}

/** The animation, the video and the room of an expert, as far as the match has them. */
function WaysToWatch({
  match,
  facts: { animation, hasVideo, hasBegun, isOver },
}: {
  match: MatchDetailController;
  facts: MatchFacts;
}) {
  const { liveId } = match;
  // A liveId doesn't count here: with liveId 12 but neither animation nor video the row is not
  // drawn, and the button of the expert goes with it.
  if (!animation && !hasVideo) return null;
  // Holds for animation and video, whose icons live from the start of the match to its end. The
  // expert's button has isOn fixed, as it is there only when liveId is above 0.
  const isOn = hasBegun && !isOver;
  // True only when all three buttons are there, which then get a style of their own. With two of
  // them the usual one stays.
  const isCrowded = animation !== "" && hasVideo && liveId > 0;
  const openRoom = () => openLiveRoom({ liveId, fromMatch: 1 });
  return (
    <MovingPart className={`${styles.ways} ${isCrowded ? styles.crowded : ""}`}>
      {animation && (
        <Way
          icon="assets/images/match/common/match_animation_living.png"
          name="动画直播"
          isOn={isOn}
          onTap={() => match.openAnimation()}
        />
      )}
      {hasVideo && (
        <Way
          icon="assets/images/match/common/match_video_living.png"
          name="视频直播"
          isOn={isOn}
          onTap={() => match.openVideoPlayer()}
        />
      )}
      {liveId > 0 && (
        <Way icon="assets/images/expert/expert_match_living.png" name="专家直播" isOn onTap={openRoom} />
      )}
    </MovingPart>
  );
}

interface WayProps {
  icon: string;
  name: string;
  /**
   * Chooses the kind of icon and nothing else: the button can be pressed either way.
   */
  isOn: boolean;
  onTap: () => void;
}

function Way({ icon, name, isOn, onTap }: WayProps) {
  // Two different components, so a change of isOn makes React replace the icon instead of updating
  // it. Both are given the same src and width.
  const Icon = isOn ? LivingIcon : AppImage;
  return (
    <button type="button" aria-label={name} onClick={onTap}>
      <Icon src={icon} width={11} />
      <span>{name}</span>
    </button>
  );
}
