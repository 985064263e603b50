import { type ComponentProps, type ReactNode, useState } from "react";
import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import type { GoodsByLabel, LiveGoodsItem } from "./goods_models.ts";
import styles from "./labelled_goods.module.css";

interface LabelledGoodsProps {
  goods: GoodsByLabel;
  /** How the labels look. A single one isn't shown. */
  tabBar: Omit<ComponentProps<typeof AppTabBar>, "controller" | "tabs">;
  children: (item: LiveGoodsItem) => ReactNode;
}

/** What a cart holds: one list for each label. */
export function LabelledGoods({ goods, tabBar, children }: LabelledGoodsProps) {
  const [tabs] = useState(() => new TabController(goods.size));
  const labels = [...goods.keys()];
  tabs.length = labels.length;
  return (
    <>
      {labels.length > 1 && <AppTabBar {...tabBar} controller={tabs} tabs={labels} />}
      <TabPages controller={tabs} keep="visited">
        {labels.map((label) => (
          <ScrollArea key={label} className={styles.list}>
            {goods.get(label)!.map((item, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: the same goods may stand there twice
              <div key={index}>{children(item)}</div>
            ))}
          </ScrollArea>
        ))}
      </TabPages>
    </>
  );
}
