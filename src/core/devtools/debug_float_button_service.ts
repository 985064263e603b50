import { Controller } from "../../kit/controller.ts";
import { StorageService } from "../storage/storage_service.ts";

const startDelayMs = 500;

/** A button over all pages that leads developers to the test page, on phones where it is switched on. */
export class DebugFloatButtonService extends Controller {
  /** Of its top left corner, in points. */
  position = { x: 20, y: 100 };

  /** `showButton` is handed down by the floor that draws it. */
  constructor(private readonly showButton: () => unknown) {
    super();
  }

  override onInit(): void {
    this.after(startDelayMs, () => {
      if (StorageService.getBool("floating_debug_button_enabled")) this.showButton();
    });
  }

  moveTo(x: number, y: number): void {
    this.position = { x, y };
    this.notify("debug_button");
  }
}
