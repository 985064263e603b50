import { ExpandableTextView } from "../text/expandable_text_view.tsx";
import { LiveTimeLine } from "../text/live_time_line.tsx";
import { WordWrapText } from "../text/word_wrap_text.tsx";
import { Sample } from "./sample.tsx";
import { longText } from "./sample_data.ts";

export const TextViewsSection = () => (
  <>
    <Sample name="ExpandableTextView" note="2 行">
      <ExpandableTextView text={longText} lines={2} expandLabel="展开" collapseLabel="收起" />
    </Sample>
    <Sample name="ExpandableTextView" note="放得下">
      <ExpandableTextView text="今晚的三场比赛" lines={2} expandLabel="展开" collapseLabel="收起" />
    </Sample>
    <Sample name="WordWrapText" note="词不断开, 最多两行">
      <div style={{ width: 130 }}>
        <WordWrapText text="近10场 主场不败 客场三连胜 场均进球2.4个 状态火热" />
      </div>
    </Sample>
    <Sample name="LiveTimeLine">
      <LiveTimeLine
        title="欧冠决赛前瞻"
        startTime="2026-05-01 19:30:00"
        endTime="2026-05-01 21:00:00"
        isOnAir
      />
    </Sample>
    <Sample name="LiveTimeLine" note="到第二天">
      <LiveTimeLine
        title="欧冠决赛"
        startTime="2026-05-01 23:30:00"
        endTime="2026-05-02 02:00:00"
        isOnAir={false}
      />
    </Sample>
  </>
);
