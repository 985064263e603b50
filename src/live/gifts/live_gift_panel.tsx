/*
 * Builds the gift panel and opens it as a dialog over a transparent barrier. One
 * GiftPanelController serves both tabs: the grid sends choices and orders to it, and the ranking
 * reads its rank. Its notifications draw the panel again, which passes the new selection and
 * sending state down to the cells. Gifts come from the shared LiveGiftCatalog and the balance from
 * the user service, so these parts also follow changes made elsewhere.
 */
import { useState } from "react";
import { useUserService } from "../../account/user_service.ts";
import { Container } from "../../kit/container.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useController, useView } from "../../kit/use_controller.tsx";
import { OpenPayments } from "../../pay/open_payments.ts";
import { useStayOpenWhile } from "../../pay/pay_sheet/use_stay_open.ts";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { UserAvatarImage } from "../../ui/images/logo_images.tsx";
import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../../ui/tabs/rounded_tab_indicator.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import type { LiveRoom } from "../room/live_room.ts";
import { LiveGiftCatalog } from "./gift_catalog.ts";
import type { LiveGiftModel, LiveGiftRankEntry } from "./gift_models.ts";
import { GiftPanelController } from "./gift_panel_controller.ts";
import styles from "./live_gift_panel.module.css";

type GiftPanelTab = "gifts" | "rank";

interface GiftPanelOptions {
  room: LiveRoom;
  /** Without any, the panel says that there is nothing. */
  tabs: readonly GiftPanelTab[];
  /**
   * If it is left out, "gifts" is taken. If the chosen tab isn't among tabs, the panel opens on
   * the first one there is.
   */
  first?: GiftPanelTab;
}

/** Lets a viewer give something to the host, and shows who has given most. */
export function openGiftPanel(options: GiftPanelOptions): Promise<unknown> {
  options.room.logAction("打开礼物弹窗", { first: options.first });
  return showAppGeneralDialog(<LiveGiftPanel {...options} />, {
    name: "live_gift_panel",
    label: "礼物",
    barrierColour: "transparent",
  });
}

function LiveGiftPanel({ room, tabs, first = "gifts" }: GiftPanelOptions) {
  const route = useRoute();
  // The controller gets route.close as its way to finish, so a paid gift, a logout or the end of
  // the room closes this dialog.
  const controller = useController(GiftPanelController, () => new GiftPanelController(room, route.close));
  // With tabs ["rank"] and no first, indexOf gives -1, which Math.max turns into 0. The state
  // initialiser runs once, so later draws keep the tab the viewer is on.
  const [tabController] = useState(() => new TabController(tabs.length, Math.max(0, tabs.indexOf(first))));
  // The controller passes itself to OpenPayments when it orders, so isOrdering finds the order by
  // the same object.
  useStayOpenWhile(controller, () => Container.find(OpenPayments).isOrdering(controller));
  // This return has to stay below the hooks, which React needs to run in the same order on each
  // draw.
  if (tabs.length === 0)
    return (
      <div className={styles.panel}>
        <PageEmptyView imageSize={0} />
      </div>
    );
  return (
    <div className={styles.panel}>
      <p className={styles.hint}>赠送主播一个小礼物吧~</p>
      <AppTabBar
        controller={tabController}
        tabs={tabs.map((tab) => (tab === "gifts" ? "礼物" : "榜单"))}
        height={30}
        labelStyle={{ color: "var(--text_hint)", fontSize: 14 }}
        selectedLabelStyle={{ color: "var(--brand)", fontSize: 14, fontWeight: 500 }}
        indicator={<RoundedTabIndicator thickness={2} />}
      />
      <TabPages controller={tabController}>
        {tabs.map((tab) =>
          tab === "gifts" ? (
            <LiveGiftGridTab key={tab} controller={controller} />
          ) : (
            <LiveGiftRankTab key={tab} controller={controller} />
          ),
        )}
      </TabPages>
      <LiveGiftBalanceBar onRecharge={() => controller.recharge()} />
    </div>
  );
}

function LiveGiftGridTab({ controller }: { controller: GiftPanelController }) {
  // Subscribes to the catalog, so gifts that load late appear without a notification from the
  // controller.
  const { loaded, gifts } = useView(Container.find(LiveGiftCatalog));
  return (
    <PageStateView state={loaded.state} emptyText="暂无礼物" onRetry={() => loaded.startOver()}>
      <ScrollArea>
        <div className={styles.grid}>
          {gifts.map((gift) => (
            <LiveGiftGridCell
              key={gift.id}
              gift={gift}
              isSelected={gift === controller.selected}
              isSending={controller.orders.isRunning}
              onSelect={() => controller.select(gift)}
              onSend={() => controller.send(gift)}
            />
          ))}
        </div>
      </ScrollArea>
    </PageStateView>
  );
}

interface LiveGiftGridCellProps {
  gift: LiveGiftModel;
  isSelected: boolean;
  isSending: boolean;
  onSelect: () => void;
  onSend: () => void;
}

/**
 * The send button exists just in the selected cell, so another gift takes two taps: one to choose
 * it and one to pay. Since it appears right after the choice, the controller ignores a tap that
 * follows within 600 ms. While an order runs the button is disabled.
 */
function LiveGiftGridCell({ gift, isSelected, isSending, onSelect, onSend }: LiveGiftGridCellProps) {
  const price = `${formatDecimal2(gift.price)}钻`;
  return (
    <div className={styles.cell} data-selected={isSelected}>
      <button type="button" className={styles.gift} aria-pressed={isSelected} onClick={onSelect}>
        <AppImage src={gift.logo} width={54} fit="contain" />
        <span className={styles.name}>{gift.name}</span>
        <span className={styles.price}>{price}</span>
      </button>
      {isSelected && (
        <button
          type="button"
          className={styles.send}
          aria-label={`赠送${gift.name}`}
          disabled={isSending}
          onClick={onSend}
        >
          <span>赠送</span>
        </button>
      )}
    </div>
  );
}

/**
 * The list is loaded by the controller, not by this tab, so it may be there before the tab is
 * opened. A retry starts the same loader over.
 */
const LiveGiftRankTab = ({ controller: { rank } }: { controller: GiftPanelController }) => (
  <PageStateView
    state={rank.state}
    emptyView={<PageEmptyView imageSize={0} topSpacing={60} text="暂时还没有人送礼物" />}
    onRetry={() => rank.startOver()}
  >
    <ScrollArea>
      <ol className={styles.rank}>
        {rank.data?.map((entry, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two may share a rank
          <LiveGiftRankRow key={index} {...entry} />
        ))}
      </ol>
    </ScrollArea>
  </PageStateView>
);

/**
 * The place shown is the entry's own rank, not its position in the list, so two rows may both show
 * 2. Ranks up to 3 carry the data-first mark.
 */
const LiveGiftRankRow = ({ rank, userLogo, userName, gold }: LiveGiftRankEntry) => (
  <li className={styles.giver}>
    <span className={styles.place} data-first={rank <= 3}>
      {rank}
    </span>
    <UserAvatarImage src={userLogo.trim()} diameter={36} />
    <span className={styles.giver_name}>{userName}</span>
    <span className={styles.gold}>{formatDecimal2(gold)} 钻</span>
  </li>
);

function LiveGiftBalanceBar({ onRecharge }: { onRecharge: () => void }) {
  // Without a user, or without an amount, the balance counts as 0 and reads 0.0钻. An amount of 12
  // reads 12.0钻, and 12.5 stays 12.5钻.
  const { user } = useUserService();
  return (
    <footer className={styles.balance}>
      <AppImage src="assets/images/live/gold_demand.png" width={20} height={22} />
      <span>{balanceText(user?.paoGold ?? 0)}</span>
      <button type="button" className={styles.recharge} onClick={onRecharge}>
        充值
      </button>
    </footer>
  );
}

/** Whole amounts have one decimal, too. */
const balanceText = (diamonds: number) =>
  `${Number.isInteger(diamonds) ? diamonds.toFixed(1) : String(diamonds)}钻`;
