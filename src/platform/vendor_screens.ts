import { randomUuid } from "./random_uuid.ts";

/** A screen on which another company's app asks the user to vouch for something. */
export interface VendorScreen {
  title: string;
  acceptText: string;
  /** The texts that the user has to agree to on that screen. */
  agreements?: readonly { title: string; url: string }[];
}

export type VendorOutcome =
  | "accepted"
  | "cancelled"
  /** The screen could not be shown. */
  | "failed";

export type VendorAnswer =
  { outcome: "accepted" /** Good for one use. */; code: string } | { outcome: "cancelled" | "failed" };

type Opener = (screen: VendorScreen) => Promise<VendorOutcome>;

/** A browser has no vendor's app. In the demo a sheet stands in for each, in which a person chooses the outcome. */
class VendorScreenModule {
  private standIn: Opener | undefined;

  get areAvailable(): boolean {
    return this.standIn !== undefined;
  }

  /** Handed down at start. */
  handInStandIn(open: Opener): void {
    this.standIn = open;
  }

  async ask(screen: VendorScreen): Promise<VendorAnswer> {
    const outcome = (await this.standIn?.(screen)) ?? "failed";
    return outcome === "accepted" ? { outcome, code: `demo-${randomUuid()}` } : { outcome };
  }
}

export const VendorScreens = new VendorScreenModule();
