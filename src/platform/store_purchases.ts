import { Emitter } from "../kit/emitter.ts";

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
  private finish: (purchase: StorePurchase) => Promise<void> = async () => {};

  handInStore(finish: (purchase: StorePurchase) => Promise<void>): void {
    this.finish = finish;
  }

  complete(purchase: StorePurchase): Promise<void> {
    return this.finish(purchase);
  }
}

export const StorePurchases = new StorePurchaseModule();
