/*
 * Offers up to two of an expert's packs as strips, each of which opens the purchase of its pack.
 */
import { openPackPurchase } from "../../pages/plan_pages.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import { PackStrip } from "../plans/pack_strip.tsx";
import styles from "./pack_row.module.css";

/** The expert's first packs: one across the page, or two side by side. */
export function ExpertPackRow({ packs }: { packs: readonly ExpertPackModel[] }) {
  // The size below goes by the whole list and not by the two that are cut from it: one pack is
  // wide, and of five the first two are drawn narrow.
  if (packs.length === 0) return null;
  return (
    <div className={styles.row}>
      {packs.slice(0, 2).map((pack) => (
        <PackStrip
          key={pack.id}
          pack={pack}
          size={packs.length === 1 ? "wide" : "narrow"}
          onTap={() => openPackPurchase({ packId: pack.id, buyParams: pack.buyParams })}
        />
      ))}
    </div>
  );
}
