import { formatDateWithToday } from "../../ui/format/date_text.ts";
import { assetBackground } from "../../ui/images/asset_background.ts";
import { usePackEnd } from "./bought_content.ts";
import type { ExpertPackModel } from "./models/pack_models.ts";
import styles from "./pack_strip.module.css";

interface PackStripProps {
  pack: ExpertPackModel;
  /** Large on the page of a plan; two narrow ones stand side by side. */
  size: "large" | "wide" | "narrow";
  onTap: () => void;
}

/** A pack in brief: what it is about or, once the user holds it, until when. */
export function PackStrip({ pack, size, onTap }: PackStripProps) {
  const end = usePackEnd(pack);
  const isHeld = end !== null;
  const isLarge = size === "large";
  return (
    <button
      type="button"
      className={styles.strip}
      data-large={isLarge}
      style={assetBackground("assets/images/pack/expert_plan_pack_bg.png")}
      onClick={onTap}
    >
      <span className={styles.texts}>
        <span className={styles.title}>{pack.title}</span>
        <span className={styles.line}>
          <span>
            {isHeld ? `${formatDateWithToday(end, isLarge ? "yy-MM-dd" : "yyyy-MM-dd")}到期` : pack.title2}
          </span>
          {isHeld && size === "narrow" && <span className={styles.renew}>续费</span>}
        </span>
      </span>
      {size !== "narrow" && (
        <span className={styles.button}>{isHeld ? (isLarge ? "立即续订" : "立即续费") : "立即订阅"}</span>
      )}
    </button>
  );
}
