/*
 * Shows balance, points and usable coupons as three buttons, with one more for topping up. The
 * values come from the user service at each render, and each cell brings the function that opens
 * its page.
 */
import { useUserService } from "../account/user_service.ts";
import { openMyCoupons, openPointsDetail, openRecharge } from "../pages/wallet_pages.ts";
import { formatDecimal2 } from "../ui/format/numbers.ts";
import { fittingFontSize } from "../ui/text/text_width.ts";
import styles from "./mine_wallet_card.module.css";

/** On the narrowest phones. */
const narrowCell = 70;

/** What the user has, each with the page about it. */
export function MineWalletCard() {
  const { user, loggedIn, couponCountStatus1 } = useUserService();
  const points = user?.points ?? 0;
  // Dashes mean that somebody is signed in but the server hasn't answered yet. A visitor sees "0"
  // instead, as nothing is being waited for.
  const known = (isKnown: boolean, text: string) => (loggedIn && !isKnown ? "--" : text);
  const amount = (text: string) => known(user !== null, text);
  // Coupons are known apart from the user's record: their count may be there while balance and
  // points still show dashes, or the reverse.
  const cells = [
    { name: "余额", value: amount(formatDecimal2(user?.paoGold ?? 0)), open: openRecharge },
    {
      name: "紫钻",
      value: amount(points > 10_000 ? `${formatDecimal2(points / 10_000)}万` : formatDecimal2(points)),
      open: openPointsDetail,
    },
    {
      name: "优惠券",
      value: known(couponCountStatus1 !== null, String(couponCountStatus1 ?? 0)),
      open: openMyCoupons,
    },
  ];
  return (
    <div className={styles.card}>
      {cells.map(({ name, value, open }) => (
        <button key={name} type="button" onClick={() => open()}>
          <strong style={{ fontSize: fittingFontSize(value, narrowCell, 18, 11) }}>{value}</strong>
          {name}
        </button>
      ))}
      <button type="button" className={styles.recharge} onClick={() => openRecharge()}>
        充值
      </button>
    </div>
  );
}
