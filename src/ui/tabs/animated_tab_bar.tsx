/*
 * Draws text tabs without keeping state: the parent passes the selected index and learns of each
 * tap through onTap, also on the selected tab.
 */
import styles from "./animated_tab_bar.module.css";

interface AnimatedTabBarProps {
  /**
   * Each text is also the React key, so it must be unique.
   */
  tabs: readonly string[];
  selected: number;
  onTap: (index: number) => void;
}

/** A top bar of text tabs whose selected label grows. */
export const AnimatedTabBar = ({ tabs, selected, onTap }: AnimatedTabBarProps) => (
  <div className={styles.bar} role="tablist">
    {tabs.map((tab, index) => (
      <button
        key={tab}
        type="button"
        role="tab"
        aria-selected={index === selected}
        className={styles.tab}
        onClick={() => onTap(index)}
      >
        {tab}
      </button>
    ))}
  </div>
);
