/*
 * Puts a head that folds away above four tabs with lists, so that scrolling, pulling and changing
 * tabs can be tried together. The outer component owns the controllers of the head and the tabs;
 * the tab bar and the pages get the same TabController, which keeps them in step. How far the head
 * has gone comes back through useEmitter and chooses the title in the bar. Each list has its own
 * controllers for scrolling and refreshing.
 */
import { useState } from "react";
import { pause } from "../../kit/pause.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { BackArrowButton } from "../bars/back_arrow_button.tsx";
import { CollapsingHead, MovingPart } from "../collapsing/collapsing_head.tsx";
import { HeadController } from "../collapsing/head_controller.ts";
import { ListRows } from "../lists/list_rows.tsx";
import { ScrollController } from "../lists/scroll_controller.ts";
import { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import { RefreshList } from "../refresh_list/refresh_list.tsx";
import { AppTabBar } from "../tabs/app_tab_bar.tsx";
import { TabController } from "../tabs/tab_controller.ts";
import { TabPages } from "../tabs/tab_pages.tsx";
import styles from "./collapsing_sample.module.css";

const tabNames = ["数据", "方案", "情报", "短"];

/** A pull refreshes one tab, below the head, or the whole page, above it. */
export function CollapsingSample({ pullsPage = false }: { pullsPage?: boolean }) {
  const [tabs] = useState(() => new TabController(tabNames.length));
  const [head] = useState(() => new HeadController());
  const [isFollowed, setFollowed] = useState(false);
  // Made in both modes, but handed to the head only with pullsPage. Its refresh is a mere wait:
  // the counts shown in the lists don't change.
  const [refresher] = useState(() => new PullRefreshController({ onRefresh: wait }));
  // The bar takes the longer title shortly before the head is fully gone: with a way of 150 it
  // changes once gone is above 130.
  const isFolded = useEmitter(head.changes, () => head.way - head.gone < 20);
  return (
    <CollapsingHead
      controller={head}
      refresher={pullsPage ? refresher : undefined}
      bar={
        <header className={styles.bar}>
          <BackArrowButton />
          <h1>{isFolded ? "沿海杯 今天 20:00" : "沿海杯"}</h1>
        </header>
      }
      head={
        <div className={styles.head}>
          <MovingPart className={styles.teams}>
            <p>2 : 1</p>
            <button type="button" onClick={() => setFollowed(!isFollowed)}>
              {isFollowed ? "已关注" : "关注"}
            </button>
          </MovingPart>
        </div>
      }
    >
      <AppTabBar className={styles.tabs} controller={tabs} tabs={tabNames} height={42} align="fill" />
      <TabPages controller={tabs} keep="visited">
        {tabNames.map((name) => (
          <SampleList key={name} name={name} />
        ))}
      </TabPages>
    </CollapsingHead>
  );
}

const wait = () => pause(800);

function SampleList({ name }: { name: string }) {
  const [scroll] = useState(() => new ScrollController());
  const [refreshes, setRefreshes] = useState(0);
  // The refresher keeps the closure of the first render, in which refreshes is 0. The count is
  // therefore raised from the current state; adding to refreshes here would stop at 1.
  const [refresher] = useState(
    () =>
      new PullRefreshController({ onRefresh: () => wait().then(() => setRefreshes((count) => count + 1)) }),
  );
  // Two rows make the short list. The buttons start at row 9, so they are missing there, and
  // toRow(150) is offered only in lists that have such a row.
  const rows = Array.from({ length: name === "短" ? 2 : 300 }, (_, index) => index);
  return (
    <RefreshList refresher={refresher} scroll={scroll}>
      <ListRows items={rows} rowKey={(row) => row}>
        {(row) => (
          <div className={styles.row}>
            {name} {row}
            {row === 0 && refreshes > 0 && `, 刷新 ${refreshes} 次`}
            {row % 10 === 9 && (
              <>
                <button type="button" onClick={() => scroll.toTop()}>
                  回到顶部
                </button>
                <button type="button" onClick={() => scroll.toRow(150)}>
                  第 150 行
                </button>
              </>
            )}
          </div>
        )}
      </ListRows>
    </RefreshList>
  );
}
