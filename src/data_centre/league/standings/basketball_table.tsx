/*
 * Draws one basketball table: an optional title, a header and a row for each team. A row's place
 * is its position in the list, and that place picks the line, a range of places with a colour and
 * a name, which tints the row. The texts of the last four columns come from `rankCells`, whose
 * order has to match the header.
 */
import { TeamLogoImage } from "../../../ui/images/logo_images.tsx";
import type { BasketballRankGroupModel } from "../basketball_models.ts";
import styles from "./basketball_table.module.css";
import { rankCells } from "./rank_texts.ts";
import { basketballColour } from "./zones.ts";

/** These say that there is only one table, so they stand in its header. */
const plainNames = ["常规赛排名", "积分榜"];

/** The table of a conference, a division or a whole league. */
export function BasketballRankGroupTable({ group }: { group: BasketballRankGroupModel }) {
  const name = group.name.trim();
  // 积分榜, for instance, replaces 球队 in the header and gets no title, while a name such as a
  // conference's becomes a title. An empty name gives no title and leaves 球队.
  const isPlain = plainNames.includes(name);
  return (
    <section>
      {name !== "" && !isPlain && <h2 className={styles.title}>{name}</h2>}
      <div className={styles.head}>
        <span>{isPlain ? name : "球队"}</span>
        <span>胜/负</span>
        <span>胜率</span>
        <span>胜差</span>
        <span>近况</span>
      </div>
      {group.rows.map((row, index) => {
        const place = index + 1;
        // Both ends belong to the line. Where two lines overlap, the earlier in the list wins.
        const zone = group.lines.find(({ begin, end }) => begin <= place && place <= end);
        // Only the row on which a line begins carries its name: with a line from 1 to 6, six rows
        // are tinted and the first is tagged. Without a line, or with an empty name, there is no
        // tag.
        const tag = zone?.begin === place && zone.name;
        // The place is part of the key because names may be empty or repeated.
        return (
          <div
            key={`${place} ${row.teamName}`}
            className={styles.row}
            style={{ background: basketballColour(zone?.color ?? "", "#ffffff") }}
          >
            {tag && (
              <span
                className={styles.tag}
                style={{ background: basketballColour(zone.tagColor, "var(--brand)") }}
              >
                {tag}
              </span>
            )}
            <div className={`${styles.cells} ${tag ? styles.tagged : ""}`}>
              <span className={styles.team}>
                <span>{place}</span>
                <TeamLogoImage src={row.teamLogo} />
                <span>{row.teamName || "-"}</span>
              </span>
              {rankCells(row).map((text, column) => (
                // biome-ignore lint/suspicious/noArrayIndexKey: the columns of a table
                <span key={column}>{text}</span>
              ))}
            </div>
          </div>
        );
      })}
      <div className={styles.gap} />
    </section>
  );
}
