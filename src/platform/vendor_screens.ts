import { handIn } from "../kit/hand_in.ts";
import { AppState } from "./app_state.ts";
import { randomUuid } from "./random_uuid.ts";

/** A screen on which another company's app asks the user to vouch for something. */
export interface VendorScreen {
  title: string;
  acceptText: string;
  /** The texts that the user has to agree to on that screen. */
  agreements?: readonly { title: string; url: string }[];
  /** What is paid there, as the backend has named it to the vendor. The vendor tells the backend when it is paid. */
  payment?: string;
}

export type VendorOutcome =
  | "accepted"
  | "cancelled"
  /** The screen could not be shown, or what was asked could not be done. */
  | "failed"
  /** The user has come back by another way: the app never hears how it ended. */
  | "unanswered";

export type VendorAnswer =
  { outcome: "accepted" /** Good for one use. */; code: string } | { outcome: "cancelled" | "failed" };

/** A browser has no vendor's app. In the demo a sheet stands in for each, in which a person chooses the outcome. */
class VendorScreenModule {
  readonly standIn = handIn(
    "a stand-in for vendors' screens",
    async (_screen: VendorScreen): Promise<VendorOutcome> => "failed",
  );

  /** The user is on such a screen. He may leave the app from there and come back to it. */
  isOpen = false;

  get areAvailable(): boolean {
    return this.standIn.isFilled();
  }

  async ask(screen: VendorScreen): Promise<VendorAnswer> {
    this.isOpen = true;
    const outcome = await this.standIn(screen);
    this.isOpen = false;
    if (outcome === "unanswered") {
      AppState.changes.emit("resumed"); // all that the app hears, also where it was never left
      return new Promise(() => {});
    }
    return outcome === "accepted" ? { outcome, code: `demo-${randomUuid()}` } : { outcome };
  }

  /** For a screen of which nobody tells how it ends. False when it could not be shown. */
  async show(screen: VendorScreen): Promise<boolean> {
    return (await this.standIn(screen)) !== "failed";
  }
}

export const VendorScreens = new VendorScreenModule();
