/*
 * Draws one chat line in the way its type asks for. Gifts are looked up in the catalogue and lucky
 * bags are worded from JSON, while types listed in `plainLooks` get one colour with the name run
 * into the text. What is left is an ordinary line with its writer, or a notice or waiting line
 * without one. The order of these checks matters, as the first that fits decides.
 */
import { memo } from "react";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { LiveGiftCatalog } from "../gifts/gift_catalog.ts";
import { countOf } from "../gifts/gift_messages.ts";
import { BagType } from "../lucky_bags/bag_models.ts";
import { type RoomMessage, SeverChatMessageType } from "../room/room_message.ts";
import styles from "./chat_line.module.css";

/**
 * The same number that `sendChatMessage` gives a VIP's own line through `Number(vip)`.
 */
const vip = 1;

const { gift, luckyBag, focus, buy, notice, waiting, customeTitle, customEnter } = SeverChatMessageType;

/** Lines of one colour, in which no name stands before a colon. */
const plainLooks = new Map<number, string | undefined>([
  [focus, styles.news],
  [buy, styles.news],
  [customeTitle, styles.topic],
  [customEnter, styles.gold],
  [luckyBag, styles.gold],
]);

/** A line of a room's chat. */
export const RoomChatLine = memo(function RoomChatLine({ line }: { line: RoomMessage }) {
  // `memo` compares `line` by identity, so a changed line must come as a new object to be drawn
  // again.
  const { type, userName, message } = line;
  if (type === gift) return <GiftChatLine line={line} />;
  // Has to come before the lookup below: `luckyBag` has a look there too, and the raw JSON would
  // be printed.
  if (type === luckyBag) return <p className={`${styles.line} ${styles.gold}`}>{bagText(message)}</p>;
  const look = plainLooks.get(type);
  if (look)
    return (
      <p className={`${styles.line} ${look}`}>
        {userName}
        {message}
      </p>
    );
  // A notice has the badge in place of its writer; a waiting line has neither, just its text.
  return (
    <p className={styles.line}>
      {type === notice && <span className={styles.badge}>通知</span>}
      {type !== notice && type !== waiting && <Writer line={line} />}
      {message}
    </p>
  );
});

function Writer({ line: { userName, userType, toUserName } }: { line: RoomMessage }) {
  // The setting is read while drawing and not subscribed to, so a switch shows only on lines drawn
  // after it.
  const showsVip = userType === vip && Container.find(AppConfigStore).isVipConfigOn;
  return (
    <>
      {showsVip && (
        <span className={styles.vip}>
          <AppImage src="assets/images/vip/vip_title.png" width={21} height={12} />
        </span>
      )}
      {userName !== "" && <WriterName name={userName} type={userType} />}
      {toUserName !== "" && <span className={styles.gold}>@{toUserName} </span>}
    </>
  );
}

/** In the colour of the host, a VIP or anybody else. */
export const WriterName = ({ name, type }: { name: string; type: number }) => (
  <span className={styles.writer} data-type={type}>
    {name}：
  </span>
);

function GiftChatLine({ line }: { line: RoomMessage }) {
  // For a gift line, `id` is the gift's id. The view follows the catalogue, so a line whose gift
  // isn't known yet stays away and appears once the catalogue has it.
  const given = useView(Container.find(LiveGiftCatalog)).giftById(line.id);
  if (!given) return null;
  return (
    <p className={`${styles.line} ${styles.gift}`}>
      <span className={styles.writer}>{line.userName}</span> 送出{given.name}{" "}
      {given.logo !== "" && (
        <span className={styles.logo}>
          <AppImage src={given.logo} width={15} fit="contain" />
        </span>
      )}{" "}
      x{countOf(line)}
    </p>
  );
}

/**
 * Only `BagType.speed` is worded "拼手速". Any other type, a missing one, or a message that yields no
 * map falls back to "好运".
 */
const bagText = (message: string): string =>
  `[活动] 主播发放“${tryDecodeJsonMap(message)?.bagType === BagType.speed ? "拼手速" : "好运"}”福袋啦！`;
