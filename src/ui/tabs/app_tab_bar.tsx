import { type CSSProperties, type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import { useEmitter } from "../../kit/use_emitter.ts";
import styles from "./app_tab_bar.module.css";
import { useMovingMark } from "./moving_mark.ts";
import { RoundedTabIndicator } from "./rounded_tab_indicator.tsx";
import type { TabController } from "./tab_controller.ts";

interface TabReports {
  /** Another tab is selected: by a tap, at the end of a swipe, or because the bar got another controller. */
  onIndexChanged?: (index: number) => void;
  /** A swipe has brought another page nearest, before it ends. */
  onSwipe?: (previous: number, nearest: number) => void;
}

interface AppTabBarProps extends TabReports {
  controller: TabController;
  tabs: readonly ReactNode[];
  /** Tabs that don't fit scroll. */
  align?: "start" | "center" | "fill";
  height?: number;
  /** On either side of a label, in points. */
  labelPadding?: number;
  labelStyle?: CSSProperties;
  selectedLabelStyle?: CSSProperties;
  indicator?: ReactNode;
  /** Also for a tap on the selected tab. */
  onTap?: (index: number) => void;
  className?: string;
}

const plainLabel: CSSProperties = { color: "var(--text_secondary)" };
const selectedLabel: CSSProperties = { color: "var(--text)", fontWeight: 600 };

/** A row of tabs with a mark under the selected one, which follows the finger while the pages are swiped. */
export function AppTabBar({
  controller,
  tabs,
  align = "start",
  height = 40,
  labelPadding = 15,
  labelStyle = plainLabel,
  selectedLabelStyle = selectedLabel,
  indicator = <RoundedTabIndicator />,
  onTap,
  className = "",
  ...reports
}: AppTabBarProps) {
  const row = useRef<HTMLDivElement>(null);
  const selected = useEmitter(controller.changes, () => controller.index);
  useTabReports(controller, reports);
  useMovingMark(row, controller, selected, tabs.length);
  return (
    <div className={`${styles.bar} ${className}`} style={{ height, minHeight: height }}>
      <div ref={row} className={`${styles.row} ${styles[align]}`} role="tablist">
        {tabs.map((tab, index) => (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: a tab is known by its place
            key={index}
            type="button"
            {...controller.tabAttributes(index)}
            className={styles.tab}
            style={{ paddingInline: labelPadding, ...(index === selected ? selectedLabelStyle : labelStyle) }}
            onClick={() => {
              controller.select(index);
              onTap?.(index);
            }}
          >
            <span className={styles.label}>{tab}</span>
          </button>
        ))}
        <div className={styles.mark} aria-hidden>
          {indicator}
        </div>
      </div>
    </div>
  );
}

function useTabReports(controller: TabController, { onIndexChanged, onSwipe }: TabReports) {
  const reportIndex = useEffectEvent((index: number) => onIndexChanged?.(index));
  const reportSwipe = useEffectEvent((previous: number, nearest: number) => onSwipe?.(previous, nearest));
  /** Null while there are no tabs: those that arrive are no change. */
  const known = useRef<number>(null);
  useEffect(() => {
    const index = controller.length > 0 ? controller.index : null;
    if (known.current !== null && index !== null && index !== known.current) reportIndex(index);
    known.current = index;
    let nearest = controller.index;
    const changes = controller.changes.on((index) => {
      known.current = index;
      nearest = index;
      reportIndex(index);
    });
    const swipes = controller.swipes.on((position) => {
      const previous = nearest;
      nearest = Math.round(position);
      if (nearest !== previous) reportSwipe(previous, nearest);
    });
    return () => {
      changes.dispose();
      swipes.dispose();
    };
  }, [controller]);
}
