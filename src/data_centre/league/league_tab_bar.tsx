/*
 * Defines the tabs of a league page and draws their bar, with a button for the season at its end.
 * A tap on a tab goes to the shared tab controller, whose change event redraws the bar. The season
 * belongs to the parent: the button only opens a picker and reports the choice through `onSeason`.
 * The order of `leagueTabs` is also the order of the pages that the parent supplies.
 */
import { useEmitter } from "../../kit/use_emitter.ts";
import { showOptionPicker } from "../../ui/dialogs/option_picker.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabShapePainter } from "../../ui/tabs/tab_shape.tsx";
import styles from "./league_tab_bar.module.css";
import { seasonLabel } from "./season_label.ts";

/** Links name a tab by its key. */
export const leagueTabs = [
  { key: "standing", title: "积分" },
  { key: "schedule", title: "赛程" },
  { key: "player", title: "球员" },
  { key: "team", title: "球队" },
];

interface LeagueDataTabBarProps {
  tabs: TabController;
  seasons: readonly string[];
  season: string;
  onSeason: (season: string) => void;
}

/** What one can see of a league, and the season that it is about. */
export function LeagueDataTabBar({ tabs, seasons, season, onSeason }: LeagueDataTabBarProps) {
  // The index lives in the controller, outside React state, so the bar has to listen for changes
  // to move the highlight.
  const selected = useEmitter(tabs.changes, () => tabs.index);
  const pickSeason = async () => {
    const index = await showOptionPicker(seasons, seasons.indexOf(season));
    // Compared with undefined because index 0, the newest season, is a valid choice that a plain
    // truth test would drop.
    if (index !== undefined) onSeason(seasons[index]!);
  };
  return (
    <div className={styles.bar}>
      <div role="tablist">
        {leagueTabs.map(({ key, title }, index) => (
          <button
            key={key}
            type="button"
            {...tabs.tabAttributes(index)}
            className={styles.tab}
            onClick={() => tabs.select(index)}
          >
            {index === selected && (
              <TabShapePainter topWidth={54} bottomWidth={72} height={28} cornerRadius={8} />
            )}
            <span>{title}</span>
          </button>
        ))}
      </div>
      <button type="button" className={styles.season} disabled={seasons.length === 0} onClick={pickSeason}>
        {seasonLabel(season)}
        <AppImage src="assets/images/common/arrow/date_arrow_down_red.png" width={8} />
      </button>
    </div>
  );
}
