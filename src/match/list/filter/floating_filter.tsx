/*
 * Shows the current filter of a channel as a small tab, which a tap unfolds into a strip of
 * choices. A choice folds the strip and goes to the sub-channel, whose filterMode then decides
 * which item is marked. Whether the strip is unfolded is known only here; a choice, a tap beside
 * the chips or the timer folds it.
 */
import { useEffect, useState } from "react";
import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { useView } from "../../../kit/use_controller.tsx";
import { AppImage } from "../../../ui/images/app_image.tsx";
import type { MatchSubChannelController } from "../match_sub_channel_controller.ts";
import { MatchFilterMenuType } from "./filter_modes.ts";
import styles from "./floating_filter.module.css";

/**
 * The mode is also the React key of its chip, so no two items of a menu may share one.
 */
interface MatchFilterMenuItem {
  title: string;
  mode: MatchFilterMenuType;
  icon: string;
}

const icon = (name: string) => `assets/images/match/filter/match_filter_${name}_select.png`;

/**
 * The first item must stay 全部, since it stands in for modes that the menu lacks. Only the title of
 * the lottery depends on the sport.
 */
const menuOf = (sport: MatchSportsType): MatchFilterMenuItem[] => [
  { title: "全部", mode: MatchFilterMenuType.all, icon: icon("all") },
  { title: "一级", mode: MatchFilterMenuType.one, icon: icon("one") },
  {
    title: sport === MatchSportsType.football ? "竞足" : "竞篮",
    mode: MatchFilterMenuType.lottery,
    icon: icon("jingzu"),
  },
  { title: "方案", mode: MatchFilterMenuType.plan, icon: icon("plan") },
];

/** It folds itself when the user chooses nothing. */
const unfoldedMs = 3_000;

/** A button at the edge of a channel's lists that unfolds into the ways to filter them. */
export function MatchFloatingFilterView({ subChannel }: { subChannel: MatchSubChannelController }) {
  const { filterMode } = useView(subChannel, "match_filter_floating");
  const [isUnfolded, setUnfolded] = useState(false);
  // The cleanup stops the timer when the strip folds early or the view goes. Without it, a strip
  // folded after 2 s and reopened at 2.5 s would fold at 3 s instead of 5.5 s.
  useEffect(() => {
    if (!isUnfolded) return;
    const folding = setTimeout(() => setUnfolded(false), unfoldedMs);
    return () => clearTimeout(folding);
  }, [isUnfolded]);

  // The selected item must come from this same array, because the strip compares items by
  // identity.
  const menu = menuOf(subChannel.sport.id);
  // Picked leagues have no item of their own.
  const selected = menu.find(({ mode }) => mode === filterMode) ?? menu[0]!;
  const choose = (mode: MatchFilterMenuType) => {
    setUnfolded(false);
    void subChannel.applyFilterMode(mode);
  };
  // Clicks on chips bubble up to the box, so it folds only for those that hit the box itself.
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions lint/a11y/useKeyWithClickEvents: it also folds by itself
    <div
      className={styles.box}
      data-unfolded={isUnfolded}
      onClick={({ target, currentTarget }) => target === currentTarget && setUnfolded(false)}
    >
      {isUnfolded ? (
        <div className={styles.strip}>
          {menu.map((item) => (
            <button
              key={item.mode}
              type="button"
              className={styles.chip}
              aria-pressed={item === selected}
              onClick={() => choose(item.mode)}
            >
              {item === selected && <AppImage src={item.icon} width={14} />}
              {item.title}
            </button>
          ))}
        </div>
      ) : (
        <button
          type="button"
          className={styles.tab}
          aria-label={`筛选：${selected.title}`}
          onClick={() => setUnfolded(true)}
        >
          <AppImage src={selected.icon} width={16} />
        </button>
      )}
    </div>
  );
}
