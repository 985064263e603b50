import styles from "./segment_tabs.module.css";
import { TabShapePainter } from "./tab_shape.tsx";

interface SegmentTabsProps {
  titles: readonly string[];
  selected: number;
  onSelect: (index: number) => void;
  /** In points; that of the card below. */
  width?: number;
}

/** Tabs at the upper edge of a card, which goes on below them; the selected one grows into it. */
export const SegmentTabs = ({ titles, selected, onSelect, width = 359 }: SegmentTabsProps) => (
  <div className={styles.bar} style={{ width }} role="tablist">
    {titles.map((title, index) => (
      <LiveSubTabButton
        // biome-ignore lint/suspicious/noArrayIndexKey: two overtimes may have one name
        key={index}
        title={title}
        selected={index === selected}
        width={width / titles.length}
        onTap={() => onSelect(index)}
      />
    ))}
  </div>
);

interface LiveSubTabButtonProps {
  title: string;
  selected: boolean;
  width: number;
  onTap: () => void;
}

const LiveSubTabButton = ({ title, selected, width, onTap }: LiveSubTabButtonProps) => (
  <button
    type="button"
    role="tab"
    aria-selected={selected}
    className={styles.tab}
    style={{ width }}
    onClick={onTap}
  >
    {selected && <TabShapePainter topWidth={width} bottomWidth={width + 18} height={34} cornerRadius={10} />}
    <span>{title}</span>
  </button>
);
