import styles from "./segment_tab_button.module.css";
import { TabShapePainter } from "./tab_shape.tsx";

interface LiveSubTabButtonProps {
  title: string;
  selected: boolean;
  /** In points. */
  width: number;
  onTap: () => void;
}

/** One of the tabs at the upper edge of a card; the selected one grows into it. */
export const LiveSubTabButton = ({ title, selected, width, onTap }: LiveSubTabButtonProps) => (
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
