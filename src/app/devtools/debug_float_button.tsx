/*
 * Draws a button that floats above the pages, can be dragged and opens the test page when tapped.
 * The service holds the position and whether the button is on; the component keeps only where the
 * last press began.
 */
import { type PointerEvent, useRef } from "react";
import { DebugFloatButtonService } from "../../core/devtools/debug_float_button_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { showFloating } from "../../ui/overlay/floating_layer.tsx";
import styles from "./debug_float_button.module.css";

export const showDebugFloatButton = () => showFloating(<DebugFloatButton />);

/** A finger that taps trembles. */
const tremblePoints = 4;

function DebugFloatButton() {
  const service = useView(Container.find(DebugFloatButtonService));
  const { x, y } = service.position;
  const start = useRef({ x, y, clientX: 0, clientY: 0 });
  const take = ({ clientX, clientY, currentTarget, pointerId }: PointerEvent<HTMLElement>) => {
    // Keeps the moves coming to the button when the finger runs ahead of it.
    currentTarget.setPointerCapture(pointerId);
    start.current = { x, y, clientX, clientY };
  };
  const drag = ({ clientX, clientY, currentTarget, pointerId }: PointerEvent<HTMLElement>) => {
    if (!currentTarget.hasPointerCapture(pointerId)) return;
    const { current: from } = start;
    // Counts from the start of the press, not from the last move: a button at 300, pressed at 310
    // and dragged to 330, goes to 320.
    service.moveTo(from.x + clientX - from.clientX, from.y + clientY - from.clientY);
  };
  const openTestPage = () => {
    const { current: from } = start;
    // A click also follows a drag, so the distance decides: 3 across and 2 down is about 3.6 and
    // opens the page, 3 and 3 is about 4.2 and doesn't.
    if (Math.hypot(x - from.x, y - from.y) < tremblePoints) void AppRouter.push("/test");
  };
  // Stands below the hooks, which React needs in the same order at every drawing.
  if (!service.isOn) return null;
  return (
    <button
      type="button"
      className={styles.button}
      style={{ left: x, top: y }}
      onPointerDown={take}
      onPointerMove={drag}
      onClick={openTestPage}
    >
      调试
    </button>
  );
}
