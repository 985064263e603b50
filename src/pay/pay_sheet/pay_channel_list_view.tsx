/*
 * Shows the payment channels as a radio group, or a single button that loads them again when they
 * were lost. The selection lives in the controller: a tap hands it the channel. Nothing here
 * subscribes to the controller, so the parent has to render again for a change to show.
 */
import { AppImage } from "../../ui/images/app_image.tsx";
import { type Bill, countPayments } from "../amounts.ts";
import type { PayChannelConfig } from "../channel_config.ts";
import type { PayController } from "../pay_controller.ts";
import styles from "./pay_sheet.module.css";

/** The ways to pay what the diamonds don't cover. */
export const PayChannelListView = ({ controller }: { controller: PayController }) =>
  controller.areChannelsLost ? (
    <button type="button" className={styles.row} onClick={() => controller.loadChannels()}>
      支付方式加载失败，轻触重新加载
    </button>
  ) : (
    <div role="radiogroup" aria-label="支付方式">
      {controller.channels.map((channel) => {
        // Compared by key, so the mark survives a reload that builds new channel objects.
        const isSelected = channel.key === controller.selectedChannel?.key;
        const check = isSelected ? "check_circle_selected" : "check_circle_unselected";
        return (
          // biome-ignore lint/a11y/useSemanticElements: a radio input would need a label of its own
          <button
            key={channel.key}
            type="button"
            role="radio"
            aria-checked={isSelected}
            className={styles.row}
            onClick={() => controller.selectChannel(channel)}
          >
            <AppImage src={channel.icon} width={24} />
            {channel.title}
            <ChannelTip channel={channel} bill={controller.bill} />
            <AppImage src={`assets/images/common/account/${check}.png`} width={22} />
          </button>
        );
      })}
    </div>
  );

/** Only what concerns large orders is said. */
function ChannelTip({ channel, bill }: { channel: PayChannelConfig; bill: Bill }) {
  // The channel's limit decides the split: a bill of 12000 with a limit of 5000 takes 3 payments,
  // and that text then replaces the channel's own tip.
  const count = countPayments(bill, channel.limit);
  const tip = count > 1 ? `大额订单 需分${count}笔进行支付` : channel.tip;
  if (!tip.includes("大额订单")) return <span className={styles.value} />;
  const highlight = count > 1 ? `${count}笔` : channel.limitText;
  // indexOf finds an empty string at 0, so an empty limitText is turned into -1 and the tip stays
  // plain. For 3 payments "3笔" is found at 7 and the text is cut around it.
  const start = highlight === "" ? -1 : tip.indexOf(highlight);
  return (
    <span className={styles.tip}>
      {start < 0 ? (
        tip
      ) : (
        <>
          {tip.slice(0, start)}
          <b>{highlight}</b>
          {tip.slice(start + highlight.length)}
        </>
      )}
    </span>
  );
}
