import type { ReactNode } from "react";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import styles from "./pack_price_bar.module.css";

interface PackPriceBarProps {
  price: number;
  /** What the price counts. */
  unit: string;
  /** Null without one worth telling. */
  oldPrice: number | null;
  /** The buttons take so much room that the old price stands in a line of its own. */
  isTight?: boolean;
  /** Looks out from behind the bar, which covers its last 25 points. */
  above?: ReactNode;
  /** The ways to pay. */
  children: ReactNode;
}

/** What a pack costs, over the lower end of its page. */
export const PackPriceBar = ({
  price,
  unit,
  oldPrice,
  isTight = false,
  above,
  children,
}: PackPriceBarProps) => (
  <div className={styles.bar}>
    {above}
    <div className={styles.row}>
      <span className={styles.price} data-tight={isTight}>
        <strong>{formatDecimal2(price)}</strong>
        {unit}
        {oldPrice !== null && (
          <s>
            {formatDecimal2(oldPrice)}
            {unit}
          </s>
        )}
      </span>
      {children}
    </div>
  </div>
);
