/*
 * Shows each ranking of `rankKinds` as a tab within one frame. The tab bar in the title and the
 * pages below share one `TabController`, which keeps them in step, while every page has a ranking
 * controller of its own for its kind and the common sport.
 */
import { useState } from "react";
import { useController } from "../../kit/use_controller.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../../ui/tabs/rounded_tab_indicator.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { ExpertRankController } from "./expert_rank_controller.ts";
import { RankCard } from "./rank_card.tsx";
import { RankFrame } from "./rank_frame.tsx";
import { type RankKind, rankKinds } from "./rank_kinds.ts";

const label = { color: "rgb(255 255 255 / 70%)" };
const selectedLabel = { color: "#ffffff", fontWeight: 600 };

interface ExpertRankRouteViewProps {
  /** The ranking that is shown first. */
  index: number;
  sportsId: number;
}

/** The best experts of a sport, ranked in four ways. */
export function ExpertRankRouteView({ index, sportsId }: ExpertRankRouteViewProps) {
  const last = rankKinds.length - 1;
  // An index out of range lands on the nearest tab: with four kinds, 9 becomes 3 and -1 becomes 0.
  // The initializer runs only on the first render, so a later change of `index` doesn't move the
  // tab.
  const [tabs] = useState(() => new TabController(last + 1, Math.min(Math.max(index, 0), last)));
  return (
    <RankFrame
      title={
        <AppTabBar
          controller={tabs}
          tabs={rankKinds.map(({ title }) => title)}
          height={44}
          labelPadding={11}
          labelStyle={label}
          selectedLabelStyle={selectedLabel}
          indicator={<RoundedTabIndicator width={13} thickness={3} colour="#ffffff" />}
        />
      }
    >
      <TabPages controller={tabs} keep="visited">
        {rankKinds.map((kind) => (
          <ExpertRankTabView key={kind.title} kind={kind} sportsId={sportsId} />
        ))}
      </TabPages>
    </RankFrame>
  );
}

function ExpertRankTabView({ kind, sportsId }: { kind: RankKind; sportsId: number }) {
  const make = () => new ExpertRankController(kind, sportsId);
  // All tabs use the same controller class; the tag tells their instances apart, so titles must
  // differ between kinds.
  return <RankCard ranking={useController(ExpertRankController, make, { tag: kind.title })} />;
}
