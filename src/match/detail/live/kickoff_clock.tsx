import { Fragment } from "react";
import { DigitBox } from "../../../ui/text/digit_box.tsx";
import styles from "./kickoff_clock.module.css";

/** How long it is until the match starts: "05:07:09" in boxes, "2天" as it is. */
export function FootballLiveClockView({ text }: { text: string }) {
  const parts = text.split(":");
  return (
    <div className={styles.card}>
      距比赛开始还有
      <b>
        {parts.length < 3
          ? text
          : parts.map((part, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: hours, minutes and seconds
              <Fragment key={index}>
                {index > 0 && ":"}
                <DigitBox>{part}</DigitBox>
              </Fragment>
            ))}
      </b>
    </div>
  );
}
