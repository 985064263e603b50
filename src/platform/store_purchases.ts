import { Emitter } from "../kit/emitter.ts";
import { handIn } from "../kit/hand_in.ts";

export interface StorePurchase {
  status: "pending" | "purchased" | "restored" | "error" | "canceled";
  /** By which the backend can ask the store about it. */
  receipt: string;
  /** The store waits to hear that the app has taken note of it. */
  awaitsCompletion: boolean;
}

/** The phone's app store. A browser has none; where the app is installed from one, its shell hands the purchases in. */
class StorePurchaseModule {
  readonly updates = new Emitter<readonly StorePurchase[]>();
  readonly complete = handIn("the phone's app store", async (_purchase: StorePurchase) => {});
}

export const StorePurchases = new StorePurchaseModule();
