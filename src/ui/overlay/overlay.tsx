import { type MouseEvent, type ReactNode, useEffect, useLayoutEffect, useRef } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { onEscape } from "../on_escape.ts";
import styles from "./overlay.module.css";

export interface OverlayProps {
  /** Read out by a screen reader when the content has no title that carries `useDialogTitleId()`. */
  label?: string;
  /** Whether a tap beside the content closes it. The back button always does. */
  barrierDismissible?: boolean;
  barrierColour?: string;
  /** Keeps the content clear of the phone's notch and bars. */
  useSafeArea?: boolean;
  place: "centre" | "bottom";
  children: ReactNode;
}

/** The id for the title inside a dialog or sheet, so that a screen reader names the dialog after it. */
export const useDialogTitleId = (): string => `dialog_title_${useRoute().key}`;

/** What lies between a dialog and the page below: the barrier, the keyboard's focus and the dialog's name. */
export function Overlay({
  label,
  barrierDismissible = true,
  barrierColour,
  useSafeArea = true,
  place,
  children,
}: OverlayProps) {
  const root = useRef<HTMLDivElement>(null);
  const route = useRoute();
  useFocusInside(root);
  useEffect(() => {
    const closing = onEscape(route, () => AppRouter.stack.back());
    return () => closing.dispose();
  }, [route]);
  const closeByBarrier = ({ target, currentTarget }: MouseEvent) => {
    if (barrierDismissible && target === currentTarget) AppRouter.stack.back();
  };
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: Escape closes it from wherever the focus is
    <div
      ref={root}
      role="dialog"
      aria-modal="true"
      aria-label={label}
      aria-labelledby={useDialogTitleId()}
      tabIndex={-1}
      className={`${styles.overlay} ${styles[place]} ${useSafeArea ? styles.safe_area : ""}`}
      style={{ backgroundColor: barrierColour }}
      onClick={closeByBarrier}
    >
      {children}
    </div>
  );
}

/** Moves the focus into the dialog, and back to where it was when the dialog is gone. */
function useFocusInside(root: React.RefObject<HTMLDivElement | null>) {
  useLayoutEffect(() => {
    const before = document.activeElement;
    if (!root.current?.contains(before)) root.current?.focus({ preventScroll: true });
    return () => {
      const isFree =
        document.activeElement === document.body || root.current?.contains(document.activeElement);
      if (isFree && before instanceof HTMLElement) before.focus({ preventScroll: true });
    };
  }, [root]);
}
