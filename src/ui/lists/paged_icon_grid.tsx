import { type CSSProperties, useMemo } from "react";
import { useEmitter } from "../../kit/use_emitter.ts";
import { PageDots } from "../controls/page_dots.tsx";
import { TabController } from "../tabs/tab_controller.ts";
import { TabPages } from "../tabs/tab_pages.tsx";
import styles from "./icon_menu.module.css";
import { IconMenuEntry, type IconMenuItem } from "./icon_menu_entry.tsx";

interface PagedIconGridProps<T extends IconMenuItem> {
  entries: readonly T[];
  /** `index` counts over all pages. */
  onTap: (entry: T, index: number) => void;
  rows?: number;
  columns?: number;
  marginTop?: number;
  paddingTop?: number;
  /** Below the entries while there is one page; with more the dots stand there. */
  paddingBottom?: number;
  rowGap?: number;
  cellHeight?: number;
  imageWidth?: number;
  imageHeight?: number;
  /** Between picture and title. */
  textOffset?: number;
  activeDotWidth?: number;
  fit?: CSSProperties["objectFit"];
}

const titleLineHeight = 14.4;

/** A white card of pictures with titles, on as many pages as they need. */
export function PagedIconGrid<T extends IconMenuItem>({
  entries,
  onTap,
  rows = 1,
  columns = 5,
  marginTop = 8,
  paddingTop = 4,
  paddingBottom = 8,
  rowGap = 10,
  cellHeight = 70,
  imageWidth = 68,
  imageHeight = 50,
  textOffset = 2,
  activeDotWidth = 4,
  fit = "contain",
}: PagedIconGridProps<T>) {
  const perPage = rows * columns;
  const pageCount = Math.ceil(entries.length / perPage);
  const controller = useMemo(() => new TabController(pageCount), [pageCount]);
  const page = useEmitter(controller.changes, () => controller.index);
  const hasDots = pageCount > 1;
  const titleLines = cellHeight - imageHeight - textOffset < 2 * titleLineHeight ? 1 : 2;
  return (
    <div
      className={styles.card}
      style={{ marginTop, paddingTop, paddingBottom: hasDots ? undefined : paddingBottom }}
    >
      <div style={{ height: rows * cellHeight + (rows - 1) * rowGap }}>
        <TabPages controller={controller} keep="neighbours">
          {Array.from({ length: pageCount }, (_, pageIndex) => pageIndex * perPage).map((start) => (
            <div
              key={start}
              className={styles.grid}
              style={{
                gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))`,
                gridAutoRows: cellHeight,
                rowGap,
              }}
            >
              {entries.slice(start, start + perPage).map((entry, index) => (
                <IconMenuEntry
                  // biome-ignore lint/suspicious/noArrayIndexKey: two entries may look the same
                  key={index}
                  item={entry}
                  imageWidth={imageWidth}
                  imageHeight={imageHeight}
                  gap={textOffset}
                  titleLines={titleLines}
                  fit={fit}
                  onTap={() => onTap(entry, start + index)}
                />
              ))}
            </div>
          ))}
        </TabPages>
      </div>
      {hasDots && (
        <div className={styles.dots}>
          <PageDots
            count={pageCount}
            index={page}
            duration={300}
            style={{
              size: 3,
              activeWidth: activeDotWidth,
              colour: "#d1dae7",
              activeColour: "#f85050",
              spacing: 2,
            }}
          />
        </div>
      )}
    </div>
  );
}
