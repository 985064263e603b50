/*
 * Lays out a league browser with two rows of tabs: the sport in the title, and the leagues of that
 * sport below it. A controller made from the page arguments holds the league list and both tab
 * controllers. The league strip and the pages under it share one tab controller and are mapped
 * from the same array, so a tab and its page have the same index. The sport then decides which
 * kind of league page each entry gets.
 */
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { useController } from "../../kit/use_controller.tsx";
import type { DataCentreArguments } from "../../pages/data_pages.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../../ui/tabs/rounded_tab_indicator.tsx";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { DataCentreController } from "./data_centre_controller.ts";
import styles from "./data_centre_page.module.css";
import { BasketballLeaguePage, FootballLeaguePage } from "./league_page.tsx";

const label = { color: "var(--text)", fontSize: 16 };
/**
 * Only the weight is added to `label`, so both states of a tab agree in size and colour.
 */
const selectedLabel = { ...label, fontWeight: 600 };

/** The leagues and cups of both sports, each with its tables, matches and statistics. */
export function DataCentrePage(wanted: DataCentreArguments) {
  const controller = useController(DataCentreController, () => new DataCentreController(wanted));
  const { sport, sportTabs, leagueTabs, leagues } = controller;
  // Without data this is an empty array, so the tabs and the pages below map over nothing instead
  // of failing.
  const shown = leagues.data ?? [];
  const labels = { labelStyle: label, selectedLabelStyle: selectedLabel };
  return (
    <PlainPage
      title={
        <AppTabBar
          controller={sportTabs}
          tabs={["足球", "篮球"]}
          align="center"
          height={44}
          labelPadding={24}
          {...labels}
        />
      }
      scrolls={false}
    >
      <div {...sportTabs.pageAttributes(sportTabs.index)} className={styles.sport}>
        <PageStateView state={leagues.state} onRetry={() => leagues.startOver()}>
          <AppTabBar
            controller={leagueTabs}
            tabs={shown.map(({ leagueName }) => leagueName || "未知")}
            height={44}
            indicator={<RoundedTabIndicator width={13} thickness={3} />}
            className={styles.strip}
            {...labels}
          />
          <TabPages controller={leagueTabs} keep="visited">
            {shown.map((league) =>
              sport === MatchSportsType.basketball ? (
                <BasketballLeaguePage key={league.leagueId} league={league} />
              ) : (
                <FootballLeaguePage key={league.leagueId} league={league} tab={wanted.tab ?? ""} />
              ),
            )}
          </TabPages>
        </PageStateView>
      </div>
    </PlainPage>
  );
}
