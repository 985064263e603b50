import { openPackPurchase } from "../../pages/plan_pages.ts";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import { assetBackground } from "../../ui/images/asset_background.ts";
import { usePackEnd } from "../plans/bought_content.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import styles from "./pack_row.module.css";

interface ExpertPackRowProps {
  packs: readonly ExpertPackModel[];
  /** After the user has been where packs are sold. */
  onReturn: () => void;
}

/** The expert's first packs: one across the page, or two side by side. */
export function ExpertPackRow({ packs, onReturn }: ExpertPackRowProps) {
  if (packs.length === 0) return null;
  const open = async (pack: ExpertPackModel) => {
    await openPackPurchase({ packId: pack.id, buyParams: pack.buyParams });
    onReturn();
  };
  return (
    <div className={styles.row}>
      {packs.slice(0, 2).map((pack) => (
        <PackCard key={pack.id} pack={pack} isWide={packs.length === 1} onTap={() => open(pack)} />
      ))}
    </div>
  );
}

function PackCard({ pack, isWide, onTap }: { pack: ExpertPackModel; isWide: boolean; onTap: () => void }) {
  const end = usePackEnd(pack);
  return (
    <button
      type="button"
      className={styles.card}
      style={assetBackground("assets/images/pack/expert_plan_pack_bg.png")}
      onClick={onTap}
    >
      <span className={styles.texts}>
        <span className={styles.title}>{pack.title}</span>
        <span className={styles.line}>
          <span>{end === null ? pack.title2 : `${formatDateWithToday(end, "yyyy-MM-dd")}到期`}</span>
          {end !== null && !isWide && <span className={styles.renew}>续费</span>}
        </span>
      </span>
      {isWide && <span className={styles.button}>{end === null ? "立即订阅" : "立即续费"}</span>}
    </button>
  );
}
