import { useLayoutEffect, useRef } from "react";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { Session } from "../../core/session.ts";
import { partOnDemand } from "../../kit/on_demand.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import { OutdatedNotice } from "../../ui/page_states/outdated_notice.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { LoginRequiredView, PageEmptyView, SkeletonView } from "../../ui/page_states/state_views.tsx";
import { useSeen } from "../../ui/use_seen.ts";
import { MatchFilterMenuType } from "./filter/filter_modes.ts";
import { MatchFilterTipsView } from "./filter/filter_tips.tsx";
import type { MatchDayItem } from "./match_channels.ts";
import { MatchListController } from "./match_list_controller.ts";
import styles from "./match_list_page.module.css";
import { MatchRow } from "./match_row.tsx";
import type { MatchSubChannelController } from "./match_sub_channel_controller.ts";
import { useBannerRow } from "./use_banner_row.ts";

const PageBannerSlot = partOnDemand(() =>
  import("../../ui/marketing/page_banner_slot.tsx").then((file) => file.PageBannerSlot),
);

/** Of a match in play. */
const likelyRowHeight = 110;

interface MatchListPageProps {
  subChannel: MatchSubChannelController;
  /** For a channel with a list for each day. */
  day?: MatchDayItem;
}

/** A list of matches, by days. */
export function MatchListPage({ subChannel, day }: MatchListPageProps) {
  const controller = useController(MatchListController, () => new MatchListController(subChannel, day), {
    tag: [subChannel.sport.id, subChannel.channel.id, day?.dateLabel].filter(Boolean).join("_"),
  });
  const list = useRef<HTMLDivElement>(null);
  useSeen(list, (isSeen) => controller.setSeen(isSeen));
  const { matches } = controller;
  useLayoutEffect(() => {
    if (matches.length > 0) controller.scrollToUnfinishedIfWanted();
  }, [controller, matches]);
  const isSignedIn = useEmitter(Session.changes, () => Session.isSignedIn);
  return (
    <div ref={list} className={styles.list}>
      <OutdatedNotice failures={controller.failures} />
      {subChannel.channel.isPersonal && !isSignedIn ? (
        <LoginRequiredView />
      ) : (
        <PageStateView
          state={controller.loadState}
          loadingView={<SkeletonView kind="match" />}
          emptyView={<NoMatches controller={controller} />}
          onRetry={() => controller.startOver()}
          refresher={controller.refresher}
          scroll={controller.scroll}
        >
          <MatchGroups controller={controller} />
        </PageStateView>
      )}
      <MatchFilterTipsView list={controller} />
    </div>
  );
}

function NoMatches({ controller: { subChannel, day, hiddenCount } }: { controller: MatchListController }) {
  const nothing = day ? "没有比赛" : "暂无比赛";
  return (
    <PageEmptyView
      text={hiddenCount > 0 ? `筛选隐藏了${hiddenCount}场比赛` : nothing}
      topSpacing="calc(min(100dvh, 814px) / 2 - 250px)"
    >
      {hiddenCount > 0 && (
        <button
          type="button"
          className={styles.reset}
          onClick={() => subChannel.applyFilter({ mode: MatchFilterMenuType.all })}
        >
          恢复默认比赛
        </button>
      )}
      {hiddenCount === 0 && subChannel.channel.isPersonal && (
        <p className={styles.hint}>点亮比赛左侧的星标，比赛就会出现在这里</p>
      )}
    </PageEmptyView>
  );
}

function MatchGroups({
  controller: { subChannel, day, groups, matches },
}: {
  controller: MatchListController;
}) {
  const { pageTag } = subChannel.channel;
  const bannerRow = useBannerRow(pageTag);
  const hasBanner = subChannel.sport.id === MatchSportsType.football;
  const belowBanner = hasBanner && matches[bannerRow];
  return (
    <div className={day ? styles.day : styles.days}>
      {groups.map((group) => (
        <section key={group.day}>
          {!day && <h2 className={styles.date}>{group.label}</h2>}
          <ListRows items={group.matches} rowKey={(match) => match.id} rowHeight={likelyRowHeight}>
            {(match) => (
              <>
                {match === belowBanner && <PageBannerSlot page={pageTag} className={styles.banner} />}
                <MatchRow match={match} isLast={!day && match === group.matches.at(-1)} />
              </>
            )}
          </ListRows>
        </section>
      ))}
    </div>
  );
}
