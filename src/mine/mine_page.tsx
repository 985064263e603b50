/*
 * Lays out the user's own tab around one MinePageController, which MinePage creates and hands to
 * VipPanel. Coming to the page and pulling it down both end in the controller's refresh. The rows
 * are read from the controller's getters at each render, so a change shows once something has made
 * the page render again. Header, wallet and service card get nothing from the controller.
 */
import { useRef } from "react";
import { useUserService } from "../account/user_service.ts";
import { AppConfigStore } from "../core/config/config_store.ts";
import { MarketingPositionTag } from "../core/config/marketing_position.ts";
import { Container } from "../kit/container.ts";
import { useController, useView } from "../kit/use_controller.tsx";
import { IconMenuEntry } from "../ui/lists/icon_menu_entry.tsx";
import { PageBannerSlot } from "../ui/marketing/page_banner_slot.tsx";
import { RefreshList } from "../ui/refresh_list/refresh_list.tsx";
import { SettingsCard, SettingsRow } from "../ui/settings/settings_card.tsx";
import { useSeen } from "../ui/use_seen.ts";
import { MineHeader } from "./mine_header.tsx";
import styles from "./mine_page.module.css";
import { MinePageController } from "./mine_page_controller.ts";
import { MineWalletCard } from "./mine_wallet_card.tsx";
import { ServiceCard } from "./service_card.tsx";
import { VipCard } from "./vip_card.tsx";

/**
 * Stands in for a grid row whose entry has no picture. The rows of the list below pass their icon
 * on as it is.
 */
const iconPlaceholder = "assets/images/common/placeholder/placeholder_icon.png";

/** The user's own tab: who he is, what he has and where everything of his is. */
export function MinePage() {
  const controller = useController(MinePageController, () => new MinePageController());
  // Called for its subscription alone. The controller notifies when a menu has loaded, not when
  // the user's record changes, so without this line an expert whose record comes after the rows
  // could go on seeing the ordinary menu.
  useUserService(); // some rows depend on who it is
  const page = useRef<HTMLDivElement>(null);
  // Leaving the page reports false and does nothing. Coming back asks for the user again, but a
  // menu that already has its data isn't fetched a second time.
  useSeen(page, (isSeen) => isSeen && controller.refresh());
  return (
    <div ref={page} className={styles.page}>
      <RefreshList refresher={controller.refresher}>
        <div className={styles.background} />
        <MineHeader />
        <div className={styles.cards}>
          <MineWalletCard />
          <VipPanel controller={controller} />
          <PageBannerSlot page={MarketingPositionTag.mine} position={0} />
          <ServiceCard />
          <PageBannerSlot page={MarketingPositionTag.mine} position={1} />
          <SettingsCard>
            {controller.listRows.map((row, index) => (
              <SettingsRow
                // biome-ignore lint/suspicious/noArrayIndexKey: two rows may have the same title
                key={index}
                title={row.title}
                icon={row.icon}
                onTap={() => controller.openRow(row)}
              />
            ))}
          </SettingsCard>
          <PageBannerSlot page={MarketingPositionTag.mine} position={2} />
        </div>
      </RefreshList>
    </div>
  );
}

/**
 * Follows the config store by itself. New grid rows reach it through the render of MinePage, since
 * it has no subscription to the controller of its own.
 */
function VipPanel({ controller }: { controller: MinePageController }) {
  const { isVipConfigOn } = useView(Container.find(AppConfigStore));
  // With the VIP setting off just the card goes; the grid stays. The || also catches an empty
  // address, which ?? would let through.
  return (
    <section className={styles.panel}>
      {isVipConfigOn && <VipCard />}
      <div className={styles.grid}>
        {controller.gridRows.map((row, index) => (
          <IconMenuEntry
            // biome-ignore lint/suspicious/noArrayIndexKey: two rows may have the same title
            key={index}
            item={{ imgUrl: row.icon || iconPlaceholder, title: row.title }}
            imageWidth={24}
            imageHeight={24}
            fit="contain"
            gap={8}
            titleLines={1}
            onTap={() => controller.openRow(row)}
          />
        ))}
      </div>
    </section>
  );
}
