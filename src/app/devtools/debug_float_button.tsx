import { type PointerEvent, useRef } from "react";
import { DebugFloatButtonService } from "../../core/devtools/debug_float_button_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { showFloating } from "../../ui/overlay/floating_layer.tsx";
import styles from "./debug_float_button.module.css";

export const showDebugFloatButton = () => showFloating(<DebugFloatButton />);

function DebugFloatButton() {
  const service = useView(Container.find(DebugFloatButtonService), "debug_button");
  const { position } = service;
  const grip = useRef({ x: 0, y: 0, from: position });
  const take = ({ clientX, clientY, currentTarget, pointerId }: PointerEvent<HTMLElement>) => {
    currentTarget.setPointerCapture(pointerId);
    grip.current = { x: clientX - position.x, y: clientY - position.y, from: position };
  };
  const drag = ({ clientX, clientY, currentTarget, pointerId }: PointerEvent<HTMLElement>) => {
    if (!currentTarget.hasPointerCapture(pointerId)) return;
    service.moveTo(clientX - grip.current.x, clientY - grip.current.y);
  };
  return (
    <button
      type="button"
      className={styles.button}
      style={{ left: position.x, top: position.y }}
      onPointerDown={take}
      onPointerMove={drag}
      onClick={() => position === grip.current.from && AppRouter.push("/test")}
    >
      调试
    </button>
  );
}
