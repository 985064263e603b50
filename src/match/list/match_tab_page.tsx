import { useController, useView } from "../../kit/use_controller.tsx";
import { openDataCentre } from "../../pages/data_pages.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { MatchChannelView } from "./match_channel_view.tsx";
import { MatchMainController } from "./match_main_controller.ts";
import { matchSports } from "./match_sports.ts";
import styles from "./match_tab_page.module.css";
import { askForMatchesAhead } from "./matches_ahead.ts";

export { askForMatchesAhead }; // for the start, which has only this file at hand

/** The match tab: the sports, each with its channels. */
export function MatchTabPage() {
  const controller = useController(MatchMainController, () => new MatchMainController(), {
    isShared: true,
    id: "match_tab",
  });
  return (
    <div className={styles.page}>
      <Header controller={controller} />
      <TabPages controller={controller.tabs} keep="visited">
        {matchSports.map((sport) => (
          <MatchChannelView key={sport.id} sport={sport} />
        ))}
      </TabPages>
    </div>
  );
}

function Header({ controller }: { controller: MatchMainController }) {
  const isShown = useView(controller, "match_main").sportTabsVisible;
  return (
    <header className={styles.header} data-shown={isShown} inert={!isShown}>
      <button
        type="button"
        className={styles.filter}
        aria-label="赛事筛选"
        onClick={() => controller.list?.pickLeagues()}
      >
        <AppImage src="assets/images/match/common/match_home_setting.png" width={24} />
      </button>
      <AppTabBar
        controller={controller.tabs}
        tabs={matchSports.map(({ title }) => title)}
        align="center"
        height={44}
      />
      <button
        type="button"
        className={styles.data}
        onClick={() => openDataCentre({ sportsId: controller.sport.id })}
      >
        数据库
      </button>
    </header>
  );
}
