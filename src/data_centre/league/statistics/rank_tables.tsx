/*
 * Draws the rankings of players and of teams as tables whose columns are named by the reply
 * itself. Both exported tables hand a fetch, a rule for column widths and a renderer for the
 * middle of a row to one shared frame, which loads the reply. The frame builds the head and the
 * rows with the same function and the same widths, so values stand under their titles. The head
 * lies outside the page state, so only the rows give way to loading, failure or emptiness.
 */
import type { ReactNode } from "react";
import type { ApiResponse } from "../../../core/net/api_response.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { TeamLogoImage } from "../../../ui/images/logo_images.tsx";
import { ListRows } from "../../../ui/lists/list_rows.tsx";
import { CurrentPart } from "../../../ui/page_states/current_part.tsx";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { stateOfParts } from "../../../ui/page_states/state_of_parts.ts";
import { useLoaded } from "../../../ui/page_states/use_loaded.ts";
import { fittingFontSize, textWidth } from "../../../ui/text/text_width.ts";
import styles from "./rank_tables.module.css";
import type { DataPlayerRankModel, DataTeamRankModel, RankReply } from "./statistics_api.ts";

/**
 * The largest size of a cell, and the one at which columnWidth measures titles. The two must
 * agree, or a title would no longer fit the column made for it.
 */
const fontSize = 13;

/**
 * Decides two things: 40 more in columnWidth, and text that keeps its full size in the cells. A
 * title up to 50 wide gives a column of 52, and "球队" one of 92.
 */
const namesTeams = (title: string): boolean => title.trim() === "球队";

/** As wide as its title, and a little more; names of teams need more room than numbers. */
const columnWidth = (title: string): number =>
  Math.max(textWidth(title, fontSize), 50) + 2 + (namesTeams(title) ? 40 : 0);

interface RankTableProps<Row> {
  /**
   * Takes no arguments: the caller has already bound the season and the option, so a table knows
   * neither.
   */
  fetch: () => Promise<ApiResponse<RankReply<Row>>>;
}

/** Who leads a league, with a photo and where he plays. */
export const PlayerRankTable = ({ fetch }: RankTableProps<DataPlayerRankModel>) => (
  <RankTable title="球员" indexWidth={28} widthOf={columnWidth} fetch={fetch}>
    {({ playerName, playerLogo, playerPosition, teamName }) => (
      <>
        <AppImage
          src={playerLogo}
          placeholder="assets/images/common/placeholder/placeholder_player_logo.png"
          width={30}
          radius={15}
        />
        <span className={styles.who}>
          <span className={styles.name}>{playerName}</span>
          <span className={styles.about}>
            {[playerPosition, teamName].filter((text) => text.trim() !== "").join(" ")}
          </span>
        </span>
      </>
    )}
  </RankTable>
);

/**
 * Every column is 50 wide whatever its title, so long titles and values shrink here where the
 * table of players would widen the column.
 */
export const TeamRankTable = ({ fetch }: RankTableProps<DataTeamRankModel>) => (
  <RankTable title="球队" indexWidth={41} widthOf={() => 50} fetch={fetch}>
    {({ teamName, teamLogo }) => (
      <>
        <TeamLogoImage src={teamLogo} width={24} />
        <span className={`${styles.who} ${styles.name}`}>{teamName}</span>
      </>
    )}
  </RankTable>
);

interface RankTableFrameProps<Row> extends RankTableProps<Row> {
  title: string;
  indexWidth: number;
  /** In points, of the column with this title. */
  widthOf: (title: string) => number;
  /** What stands between the place and the values. */
  children: (row: Row) => ReactNode;
}

/**
 * The model of players spreads the fields of the model of teams, so both satisfy this bound. The
 * frame itself reads just index and values and leaves the rest of a row to children.
 */
function RankTable<Row extends DataTeamRankModel>({
  title,
  indexWidth,
  widthOf,
  fetch,
  children,
}: RankTableFrameProps<Row>) {
  const loaded = useLoaded(fetch);
  // Until a reply is there both fall back to empty lists, which leaves a head with the title
  // alone.
  const { header = [], data } = loaded.data ?? {};
  const rows = data?.all ?? [];
  const widths = header.map(widthOf);
  // Runs over the header and not over the texts, so each row has as many cells as the head. With
  // three titles, the values "7" and "2" give "7", "2" and a blank; a fourth value would be
  // dropped.
  const cells = (texts: readonly string[]) =>
    header.map((name, column) => {
      const text = texts[column] ?? "";
      // Never undefined, since widths is mapped from the same header that is walked here.
      const width = widths[column]!;
      return (
        <span
          // biome-ignore lint/suspicious/noArrayIndexKey: the columns of a table
          key={column}
          className={styles.value}
          style={{ width, fontSize: namesTeams(name) ? fontSize : fittingFontSize(text, width, fontSize, 8) }}
        >
          {text}
        </span>
      );
    });
  // The model has no id, so the key of a row is all of its values joined. A row that changes in
  // any field therefore counts as a new one.
  return (
    <div className={styles.table}>
      <div className={styles.head}>
        <span className={styles.who}>{title}</span>
        {cells(header)}
      </div>
      <CurrentPart of={[loaded]} isLive={false}>
        <PageStateView
          state={stateOfParts([loaded], rows.length > 0)}
          refresher={loaded.refresher}
          onRetry={() => loaded.startOver()}
        >
          <ListRows items={rows} rowKey={(row) => Object.values(row).join()}>
            {(row) => (
              <div className={styles.row}>
                <span className={styles.index} style={{ flexBasis: indexWidth }}>
                  {row.index}
                </span>
                {children(row)}
                {cells(row.values)}
              </div>
            )}
          </ListRows>
        </PageStateView>
      </CurrentPart>
    </div>
  );
}
