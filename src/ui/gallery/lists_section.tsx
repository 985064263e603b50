import { showToastMessage } from "../../kit/toast.ts";
import { ColumnDivider, DashedLinePainter, InsetDivider, RowDivider } from "../lists/dividers.tsx";
import { PagedIconGrid } from "../lists/paged_icon_grid.tsx";
import { RowGridList } from "../lists/row_grid_list.tsx";
import { LoadingState } from "../page_states/loading_state.ts";
import { ChatSample } from "./chat_sample.tsx";
import styles from "./gallery.module.css";
import { MatchListSample } from "./match_list_sample.tsx";
import { NewsListSample } from "./news_list_sample.tsx";
import { PageSample, Sample } from "./sample.tsx";

const menu = ["足球", "篮球", "直播", "专家", "数据库", "红单榜", "名称很长的会员中心", "签到", "套餐"].map(
  (title) => ({
    title,
    imgUrl: "assets/images/common/placeholder/placeholder_icon.png",
  }),
);

export const ListsSection = () => (
  <>
    <PageSample name="ListRows" note="2,000 场比赛, 分组, 每 5 秒更新" page={<MatchListSample />} />
    <PageSample name="PageStateView" note="下拉刷新, 上拉加载, 失败重试" page={<NewsListSample />} />
    <PageSample name="UpwardList" note="聊天, 向上加载更早的消息" page={<ChatSample />} />
    <Sample name="PagedIconGrid" note="一页, 两页">
      <PagedIconGrid entries={menu.slice(0, 5)} onTap={({ title }) => showToastMessage(title)} />
      <PagedIconGrid entries={menu} onTap={({ title }) => showToastMessage(title)} activeDotWidth={10} />
    </Sample>
    <Sample name="RowGridList" height={260}>
      <RowGridList state={LoadingState.success} perRow={2} padding={8}>
        {[1, 2, 3].map((room) => (
          <div key={room} style={{ height: 96, borderRadius: 8, background: "var(--background)" }} />
        ))}
      </RowGridList>
    </Sample>
    <Sample name="RowGridList" note="没有内容" height={240}>
      <RowGridList state={LoadingState.success} perRow={2}>
        {[]}
      </RowGridList>
    </Sample>
    <Sample name="RowDivider" note="InsetDivider, DashedLinePainter, ColumnDivider">
      <div style={{ display: "grid", gap: 14 }}>
        <RowDivider />
        <InsetDivider thickness={2} colour="var(--line)" />
        <DashedLinePainter gap={3} colour="var(--text_hint)" />
        <div className={styles.row}>
          方案
          <ColumnDivider />
          套餐
        </div>
      </div>
    </Sample>
  </>
);
