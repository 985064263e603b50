import { handIn } from "../../kit/hand_in.ts";
import { Service } from "../../kit/service.ts";
import { StorageService } from "../storage/storage_service.ts";

const startDelayMs = 500;

export const showDebugFloatButton = handIn("the debug button", (): unknown => undefined);

/** A button over all pages that leads developers to the test page, on phones where it is switched on. */
export class DebugFloatButtonService extends Service {
  /** Of its top left corner, in points. */
  position = { x: 20, y: 100 };

  override onInit(): void {
    this.after(startDelayMs, () => {
      if (StorageService.getBool("floating_debug_button_enabled")) showDebugFloatButton();
    });
  }

  moveTo(x: number, y: number): void {
    this.position = { x, y };
    this.notify();
  }
}
