import { useState } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { showAppGeneralDialog } from "../overlay/app_overlays.tsx";
import styles from "./option_picker.module.css";
import { Wheel } from "./wheel.tsx";

/** Lets the user turn a wheel of texts. Gives the chosen index, or undefined when the old choice stays. */
export const showOptionPicker = (options: readonly string[], index = 0) =>
  showAppGeneralDialog<number>(<OptionPicker options={options} initialIndex={index} />, {
    background: "var(--surface)",
    label: "请选择",
  });

function OptionPicker({ options, initialIndex }: { options: readonly string[]; initialIndex: number }) {
  const [index, setIndex] = useState(Math.max(0, initialIndex));
  const route = useRoute();
  return (
    <>
      <div className={styles.bar}>
        <button type="button" className={styles.cancel} onClick={() => route.close()}>
          取消
        </button>
        <button
          type="button"
          className={styles.confirm}
          onClick={() => route.close(options.length > 0 ? index : undefined)}
        >
          确定
        </button>
      </div>
      <Wheel label="选项" options={options} index={index} onChange={setIndex} />
    </>
  );
}
