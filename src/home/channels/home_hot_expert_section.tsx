import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import type { HotExpertModel } from "../../expert/hot_expert.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { openExpert, openExpertRanking } from "../../pages/expert_pages.ts";
import { Analytics } from "../../platform/analytics.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import styles from "./home_hot_expert_section.module.css";
import { HotExpertCell } from "./hot_expert_cell.tsx";

/** One way to be a hot expert, such as 命中. */
export interface HotExpertChannel {
  id: number;
  name: string;
  /** A web address, or any other text for the app's own flame; empty for none. */
  icon: string;
}

interface HomeHotExpertSectionProps {
  sportsId: number;
  /** Of the channel around it, such as 足球. */
  title: string;
  /** None as long as there is nothing to choose from: the section takes no room then. */
  tabs: TabController | null;
  channels: readonly HotExpertChannel[];
  /** By the id of a channel. */
  expertsOf: (id: number) => readonly HotExpertModel[];
}

const places = Array.from({ length: 10 }, (_, index) => index);

/** The hot experts of a sport, ten for each way to be one. */
export const HomeHotExpertSection = ({ tabs, ...section }: HomeHotExpertSectionProps) =>
  tabs && <HotExperts tabs={tabs} {...section} />;

function HotExperts({
  sportsId,
  title,
  tabs,
  channels,
  expertsOf,
}: HomeHotExpertSectionProps & { tabs: TabController }) {
  const hasRanking = useShowRule(ShowRuleKey.rankings);
  useEmitter(tabs.changes, () => tabs.index);
  const open = ({ expertId }: HotExpertModel) => {
    void openExpert({ expertId, sportsId });
    Analytics.trackEvent("home_hotexpert_tap", `{id: ${expertId}}`);
  };
  const choose = ({ id, name }: HotExpertChannel, index: number) => {
    tabs.select(index);
    const label = `{index: ${index}, channelId: ${id}, channelName: ${name}, location: ${title}}`;
    Analytics.trackEvent("hotExpertChannel_tap", label);
  };
  return (
    <section className={styles.card} aria-label="热门专家">
      <header className={styles.header}>
        <div className={styles.tabs} role="tablist">
          {channels.map((channel, index) => (
            <button
              key={channel.id}
              type="button"
              {...tabs.tabAttributes(index)}
              onClick={() => choose(channel, index)}
            >
              {channel.name}
              {channel.icon !== "" && <ChannelIcon icon={channel.icon} />}
            </button>
          ))}
        </div>
        {hasRanking && (
          <button
            type="button"
            className={styles.ranking}
            aria-label="专家榜"
            onClick={() => openExpertRanking({ sportsId })}
          >
            <AppImage src="assets/images/home/home_expert_rank_arrow.png" width={56} height={12} />
          </button>
        )}
      </header>
      <TabPages controller={tabs} isLocked>
        {channels.map(({ id }) => {
          const experts = expertsOf(id);
          return (
            <div key={id} className={styles.grid}>
              {places.map((place) => (
                <HotExpertCell key={place} expert={experts[place]} onTap={open} />
              ))}
            </div>
          );
        })}
      </TabPages>
    </section>
  );
}

const ownIcon = "assets/images/home/home_expert_tab_hot.png";

const ChannelIcon = ({ icon }: { icon: string }) => (
  <AppImage src={icon.startsWith("http") ? icon : ownIcon} placeholder={ownIcon} width={12} height={13} />
);
