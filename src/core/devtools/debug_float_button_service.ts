import { handIn } from "../../kit/hand_in.ts";
import { Service } from "../../kit/service.ts";
import { StorageService } from "../storage/storage_service.ts";

const startDelayMs = 500;
const enabledKey = "floating_debug_button_enabled";

export const showDebugFloatButton = handIn("the debug button", (): unknown => undefined);

/** A button over all pages that leads developers to the test page, on phones where it is switched on. */
export class DebugFloatButtonService extends Service {
  /** Of its top left corner, in points. */
  position = { x: 20, y: 100 };

  isOn = StorageService.getBool(enabledKey);

  private isDrawn = false;

  override onInit(): void {
    this.after(startDelayMs, () => this.draw());
  }

  async setOn(isOn: boolean): Promise<void> {
    this.isOn = isOn;
    this.draw();
    this.notify();
    await StorageService.setBool(enabledKey, isOn);
  }

  /** Once for all: while it is off, its view shows nothing. */
  private draw(): void {
    if (!this.isOn || this.isDrawn) return;
    this.isDrawn = true;
    showDebugFloatButton();
  }

  moveTo(x: number, y: number): void {
    this.position = { x, y };
    this.notify();
  }
}
