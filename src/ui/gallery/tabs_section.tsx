import { useState } from "react";
import { AnimatedTabBar } from "../tabs/animated_tab_bar.tsx";
import { AppTabBar } from "../tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../tabs/rounded_tab_indicator.tsx";
import { SegmentTabs } from "../tabs/segment_tabs.tsx";
import { TabController } from "../tabs/tab_controller.ts";
import { TabPages } from "../tabs/tab_pages.tsx";
import { TabShapePainter } from "../tabs/tab_shape.tsx";
import { CollapsingSample } from "./collapsing_sample.tsx";
import { FeedSample } from "./feed_sample.tsx";
import { PageSample, Sample } from "./sample.tsx";
import { longText } from "./sample_data.ts";

const sports = ["足球", "篮球"];
const channels = ["关注", "全部", "进行中", "赛程", "赛果", "沿海杯", "冠军联赛", "友谊赛", longText];

export function TabsSection() {
  const [sportTabs] = useState(() => new TabController(sports.length));
  const [channelTabs] = useState(() => new TabController(channels.length, 1));
  const [selected, setSelected] = useState(0);
  const [segment, setSegment] = useState(0);
  return (
    <>
      <Sample name="AppTabBar" note="center" height={45}>
        <AppTabBar controller={sportTabs} tabs={sports} align="center" height={44} />
      </Sample>
      <Sample name="AppTabBar + TabPages" note="可以滑动" height={180}>
        <AppTabBar
          controller={channelTabs}
          tabs={channels}
          labelStyle={{ fontSize: 14, color: "var(--text_secondary)" }}
          selectedLabelStyle={{ fontSize: 14, fontWeight: 600 }}
          indicator={<RoundedTabIndicator width={13} thickness={3} />}
        />
        <TabPages controller={channelTabs}>
          {channels.map((channel, index) => (
            <div
              key={channel}
              style={{
                display: "grid",
                flex: 1,
                placeContent: "center",
                background: `hsl(${215 + 20 * index} 45% 95%)`,
              }}
            >
              {channel}
            </div>
          ))}
        </TabPages>
      </Sample>
      <PageSample name="TabPages" note="上下滑动, 不断增加" page={<FeedSample />} />
      <PageSample name="CollapsingHead" note="每个列表各自刷新" page={<CollapsingSample />} />
      <PageSample name="CollapsingHead" note="整页一起刷新" page={<CollapsingSample pullsPage />} />
      <Sample name="AnimatedTabBar" height={56}>
        <AnimatedTabBar tabs={["首页", "比赛", "发现", "我的"]} selected={selected} onTap={setSelected} />
      </Sample>
      <Sample name="SegmentTabs">
        <SegmentTabs
          titles={["上半场", "下半场", "加时"]}
          selected={segment}
          onSelect={setSegment}
          width={270}
        />
      </Sample>
      <Sample name="TabShapePainter" height={58}>
        <div
          style={{
            display: "flex",
            flex: 1,
            alignItems: "end",
            justifyContent: "space-evenly",
            background: "var(--background)",
          }}
        >
          <TabShapePainter topWidth={50} bottomWidth={66} height={32} cornerRadius={20} />
          <TabShapePainter topWidth={96} bottomWidth={114} height={34} cornerRadius={10} />
        </div>
      </Sample>
    </>
  );
}
