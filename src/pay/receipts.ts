import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";

const receiptsKey = "receipts";
const payersKey = "receiptPayers";

/** A receipt that the backend has not verified yet, with the order that it is for. */
export interface Receipt {
  orderId: string;
  text: string;
}

/** There is no order behind a purchase of the app store. */
export const receiptOfStore = (text: string): Receipt => ({ orderId: "null", text });

const entryOf = ({ orderId, text }: Receipt) => `${orderId}-${text}`;

/** Receipts have hyphens of their own. */
function readEntry(entry: string): Receipt {
  const end = entry.indexOf("-");
  return { orderId: entry.slice(0, end), text: entry.slice(end + 1) };
}

/**
 * The receipts that are still to be verified. They are money, so they outlive the app and a logout; each waits for the
 * user who has paid.
 */
export const StoredReceipts = {
  /** Those of the signed-in user, and those of which nobody knows who paid. */
  mine(): Receipt[] {
    const payers = readPayers();
    return StorageService.getStringList(receiptsKey)
      .filter((entry) => [undefined, "", Session.userId].includes(payers[entry]))
      .map(readEntry);
  },

  // Several purchases may arrive at once: each step reads and writes without a pause between.
  /** False when it won't outlive the app. */
  async add(receipt: Receipt): Promise<boolean> {
    const entry = entryOf(receipt);
    await StorageService.writeJson(payersKey, { ...readPayers(), [entry]: Session.userId });
    return StorageService.write(receiptsKey, [...entriesWithout(entry), entry]);
  },

  async remove(receipt: Receipt): Promise<void> {
    const entry = entryOf(receipt);
    await StorageService.write(receiptsKey, entriesWithout(entry));
    await StorageService.writeJson(payersKey, { ...readPayers(), [entry]: undefined });
  },
};

const entriesWithout = (entry: string) =>
  StorageService.getStringList(receiptsKey).filter((other) => other !== entry);

const readPayers = () => (StorageService.readJsonMap(payersKey) ?? {}) as Record<string, string | undefined>;
