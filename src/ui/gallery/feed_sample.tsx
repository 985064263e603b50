/*
 * A vertical feed that grows whenever its last page is reached. The controller holds the index and
 * the number of pages, the state holds the number to render, and the effect raises both together.
 */
import { useEffect, useState } from "react";
import { useEmitter } from "../../kit/use_emitter.ts";
import { TransparentAppBar } from "../bars/common_app_bar.tsx";
import { TabController } from "../tabs/tab_controller.ts";
import { TabPages } from "../tabs/tab_pages.tsx";

const pageSize = 3;

/** Pages one below another, which never end. */
export function FeedSample() {
  const [feed] = useState(() => new TabController(pageSize));
  const [count, setCount] = useState(pageSize);
  const index = useEmitter(feed.changes, () => feed.index);
  useEffect(() => {
    // With 3 pages, index 2 makes them 6. The effect runs again because count has changed, and
    // returns here, since 2 is below 5; the next growth comes at index 5.
    if (index < count - 1) return;
    feed.length = count + pageSize;
    setCount(feed.length);
  }, [feed, index, count]);
  return (
    <div style={{ position: "relative", height: "100%" }}>
      <TransparentAppBar />
      <TabPages controller={feed} keep="neighbours" isVertical>
        {Array.from({ length: count }, (_, video) => (
          <div
            // biome-ignore lint/suspicious/noArrayIndexKey: a sample is known by its place
            key={video}
            style={{
              display: "grid",
              flex: 1,
              placeContent: "center",
              color: "#fff",
              background: `hsl(${215 + 20 * video} 45% 30%)`,
            }}
          >
            视频 {video + 1}
          </div>
        ))}
      </TabPages>
    </div>
  );
}
