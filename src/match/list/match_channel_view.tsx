import { onDemand } from "../../kit/on_demand.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { SectionBoundary } from "../../ui/page_states/section_boundary.tsx";
import { SkeletonView } from "../../ui/page_states/state_views.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../../ui/tabs/rounded_tab_indicator.tsx";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { MatchFloatingFilterView } from "./filter/floating_filter.tsx";
import { MatchChannelController } from "./match_channel_controller.ts";
import styles from "./match_channel_view.module.css";
import type { MatchChannelModel } from "./match_channels.ts";
import { MatchListPage } from "./match_list_page.tsx";
import type { MatchSport } from "./match_sports.ts";
import { MatchSubChannelController } from "./match_sub_channel_controller.ts";

/** Comes later than the rest: the tab opens with a channel that has one list for all days. */
export const MatchDateStrip = onDemand(() =>
  import("./match_date_strip_view.tsx").then((file) => file.MatchDateStripView),
);

/** The channels of one sport. */
export function MatchChannelView({ sport }: { sport: MatchSport }) {
  const controller = useController(MatchChannelController, () => new MatchChannelController(sport), {
    tag: String(sport.id),
  });
  return (
    <PageStateView state={controller.loadState}>
      <AppTabBar
        controller={controller.tabs}
        tabs={controller.channels.map(({ title }) => title)}
        indicator={<RoundedTabIndicator width={13} thickness={3} />}
        labelStyle={{ color: "var(--text_secondary)", fontSize: 14 }}
        selectedLabelStyle={{ color: "var(--text)", fontSize: 14, fontWeight: 600 }}
        onIndexChanged={(index) => controller.onTabChanged(index)}
      />
      <TabPages controller={controller.tabs} keep="visited">
        {controller.channels.map((channel) => (
          <ChannelPage key={channel.id} parent={controller} channel={channel} />
        ))}
      </TabPages>
    </PageStateView>
  );
}

interface ChannelPageProps {
  parent: MatchChannelController;
  channel: MatchChannelModel;
}

/** One channel: a list, or one for each day. What floats over the lists of the channel stands here. */
function ChannelPage({ parent, channel }: ChannelPageProps) {
  const subChannel = useController(
    MatchSubChannelController,
    () => new MatchSubChannelController(parent, channel),
    { tag: `${parent.sport.id}_${channel.id}`, id: "match_main_sub_channel" },
  );
  return (
    <div className={styles.channel}>
      {subChannel.days.length > 0 ? (
        <SectionBoundary
          render={() => MatchDateStrip.render({ subChannel })}
          loading={<SkeletonView kind="match" />}
        />
      ) : (
        <MatchListPage subChannel={subChannel} />
      )}
      {!channel.isPersonal && <MatchFloatingFilterView subChannel={subChannel} />}
    </div>
  );
}
