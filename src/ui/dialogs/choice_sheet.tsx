import { useRoute } from "../../kit/page_stack_view.tsx";
import { type OverlayOptions, showAppGeneralDialog } from "../overlay/app_overlays.tsx";
import styles from "./choice_sheet.module.css";

interface ChoiceSheetOptions extends Pick<OverlayOptions, "barrierColour"> {
  /** Read aloud, and shown above the choices when it asks something. */
  label: string;
  isQuestion?: boolean;
  /** What is chosen can't be undone. */
  isGrave?: boolean;
}

/** Lets the user choose what to do; undefined when he does nothing. */
export const showChoiceSheet = <T extends string>(choices: readonly T[], options: ChoiceSheetOptions) =>
  showAppGeneralDialog<T>(<ChoiceSheet choices={choices} {...options} />, {
    background: "var(--surface)",
    cornerRadius: 8,
    label: options.label,
    barrierColour: options.barrierColour,
  });

function ChoiceSheet({
  choices,
  label,
  isQuestion,
  isGrave,
}: ChoiceSheetOptions & { choices: readonly string[] }) {
  const route = useRoute();
  return (
    <div className={styles.choices}>
      {isQuestion && <p className={styles.question}>{label}</p>}
      {choices.map((choice) => (
        <button key={choice} type="button" data-grave={isGrave} onClick={() => route.close(choice)}>
          {choice}
        </button>
      ))}
      <button type="button" className={styles.cancel} onClick={() => route.close()}>
        取消
      </button>
    </div>
  );
}
