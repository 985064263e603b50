/*
 * Draws a strip of day tabs with a calendar button, and below it one match list for each day.
 * Strip and pages share the tab controller of the sub-channel, so both follow the same index. The
 * strip reports a change through onDayChanged, whereas the calendar hands the picked day to
 * showDay.
 */
import { useView } from "../../kit/use_controller.tsx";
import { showOptionPicker } from "../../ui/dialogs/option_picker.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import styles from "./match_date_strip_view.module.css";
import { MatchListPage } from "./match_list_page.tsx";
import type { MatchSubChannelController } from "./match_sub_channel_controller.ts";

/** The days of a channel, with a list for each. */
export function MatchDateStripView({ subChannel }: { subChannel: MatchSubChannelController }) {
  const { days, tabs } = useView(subChannel, "match_main_sub_channel");
  const pickDay = async () => {
    const index = await showOptionPicker(
      days.map(({ dateLabel, weekLabel }) => `${dateLabel}  ${weekLabel}`),
      tabs.index,
    );
    // Undefined means that no day was picked. The index belongs to the days of the drawing that
    // opened the picker, and midnight may have moved the days since, so the day itself is passed
    // on and not its place.
    if (index !== undefined) subChannel.showDay(days[index]!);
  };
  return (
    <>
      <div className={styles.strip}>
        <AppTabBar
          controller={tabs}
          tabs={days.map(({ dateLabel, weekLabel }) => (
            <span key={dateLabel} className={styles.day}>
              {weekLabel}
              <b>{dateLabel}</b>
            </span>
          ))}
          height={34}
          labelPadding={0}
          labelStyle={{ color: "var(--text_hint)" }}
          selectedLabelStyle={{ color: "var(--brand)" }}
          indicator={<div className={styles.mark} />}
          onIndexChanged={() => subChannel.onDayChanged()}
        />
        <button type="button" className={styles.calendar} aria-label="选择日期" onClick={pickDay}>
          <AppImage src="assets/images/match/common/match_calendar_icon.png" width={24} />
        </button>
      </div>
      <TabPages controller={tabs} keep="neighbours">
        {days.map((day) => (
          <MatchListPage key={day.dateId} subChannel={subChannel} day={day} />
        ))}
      </TabPages>
    </>
  );
}
