/*
 * Draws what a `ChannelsController` holds: a skeleton while its `tabs` are null, then the pages
 * with their bar. `ChannelsPage` takes the controller through `useView`; the bar reads the same
 * fields straight from it, so it relies on being rendered again along with the page. Each channel
 * is wrapped in a `ChannelContext`, through which `useReturnToChannel` inside it learns its own id
 * and the emitter that all of them share.
 */
import { type CSSProperties, type ReactNode, useLayoutEffect, useMemo, useRef } from "react";
import { partOnDemand } from "../../kit/on_demand.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { SectionBoundary } from "../../ui/page_states/section_boundary.tsx";
import { SkeletonView } from "../../ui/page_states/state_views.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import type { Channel } from "./channel.ts";
import { ChannelContext } from "./channel_returns.ts";
import type { ChannelsController } from "./channels_controller.ts";
import styles from "./channels_page.module.css";
import { composeItemKey } from "./float_button.ts";

// The page stands without the editors' button, which comes after it.
const FloatButtonView = partOnDemand(() =>
  import("./float_button_view.tsx").then((file) => file.FloatButtonView),
);
/**
 * Comes out of the same module as the view for the bar, so the code of both is loaded once,
 * whichever is needed first.
 */
const FloatButtonOverlay = partOnDemand(() =>
  import("./float_button_view.tsx").then((file) => file.FloatButtonOverlay),
);

interface ChannelsPageProps<C extends Channel> {
  controller: ChannelsController<C>;
  /** What stands beside the title of a channel. */
  renderMark: (channel: C) => ReactNode;
  /** Whether the editors may put their button over the page, and not only into its bar. */
  mayFloat?: boolean;
  /** Titles that don't fit fade out before the buttons, and the page fades in after its loading view. */
  fades?: boolean;
}

/** The channels under a main tab, side by side below a bar with their titles. Each stays as the user has left it. */
export function ChannelsPage<C extends Channel>({
  controller,
  renderMark,
  mayFloat,
  fades,
}: ChannelsPageProps<C>) {
  const { tabs, channels, kinds, channel, floatButton } = useView(controller);
  const page = useRef<HTMLDivElement>(null);
  // Starts as false, so a page whose tabs are known at its first render doesn't fade in.
  const wasLoading = useRef(false);
  // Has no dependency list on purpose: it compares each render with the one before. A layout
  // effect runs before the browser paints, so the new content isn't seen at full opacity for a
  // moment before it fades in.
  useLayoutEffect(() => {
    const hasArrived = tabs && wasLoading.current;
    // Each `rid` among the channels needs an entry in `kinds`, or this lookup throws;
    // `readChannels` and the built-in list have to keep to that.
    const isVideo = channel && kinds[channel.rid]!.isBehindBar; // which comes at once
    if (fades && hasArrived && !isVideo) page.current!.animate({ opacity: [0, 1] }, 300);
    // Has to come last, as the lines above read what the previous render left. With tabs null,
    // then set, then still set, it holds true, false, false: only the second render sees an
    // arrival.
    wasLoading.current = !tabs;
  });
  // Pages are keyed by id and not by `rid`, as one kind can have two tabs. The overlay's key holds
  // the button's picture, type and size, so a changed button is mounted anew. A button of type 2
  // is drawn nowhere without `mayFloat`.
  return (
    <div ref={page} className={styles.page}>
      {tabs ? (
        <>
          <TabPages controller={tabs} keep="visited">
            {channels.map((channel) => (
              <ChannelPage key={channel.id} controller={controller} channel={channel} />
            ))}
          </TabPages>
          <ChannelsBar controller={controller} renderMark={renderMark} fades={fades} />
          {mayFloat && floatButton?.showType === 2 && (
            <FloatButtonOverlay key={composeItemKey(floatButton)} button={floatButton} />
          )}
        </>
      ) : (
        <div className={styles.channel}>
          <SkeletonView kind="plan" />
        </div>
      )}
    </div>
  );
}

/**
 * Rendered only when `tabs` is set, which the `!` marks below rest on: the controller sets
 * `channels` just before `tabs`, and never to an empty list as long as there are built-in ones.
 */
function ChannelsBar<C extends Channel>({ controller, renderMark, fades }: ChannelsPageProps<C>) {
  const { tabs, channels, kinds, channel, floatButton } = controller;
  // The `false` matters for `data-on-dark`: React writes it out as "false", but would leave the
  // attribute away for undefined.
  const isOnDark = kinds[channel!.rid]!.isBehindBar ?? false;
  const label: CSSProperties = { color: isOnDark ? "#ffffff" : "var(--text)" };
  return (
    <header className={styles.bar} data-on-dark={isOnDark} data-fades={fades}>
      <AppTabBar
        controller={tabs!}
        tabs={channels.map((other) => (
          <span key={other.id} className={styles.title}>
            {other.title}
            {renderMark(other)}
          </span>
        ))}
        height={44}
        labelStyle={label}
        selectedLabelStyle={{ ...label, fontWeight: 600 }}
        className={styles.tabs}
      />
      {floatButton?.showType === 1 && (
        <FloatButtonView key={composeItemKey(floatButton)} button={floatButton} />
      )}
      <BarAction label="搜索" onTap={() => controller.openSearch()}>
        <AppImage src={`assets/images/common/home_search${isOnDark ? "_white" : ""}.png`} width={24} />
      </BarAction>
    </header>
  );
}

interface ChannelPageProps<C extends Channel> {
  controller: ChannelsController<C>;
  channel: C;
}

function ChannelPage<C extends Channel>({ controller, channel }: ChannelPageProps<C>) {
  const { returns } = controller;
  const kind = controller.kinds[channel.rid]!;
  // A fresh object at each render would be a new context value: everything that reads the context
  // would render again, and `useReturnToChannel` would drop its listener and add another.
  const shown = useMemo(() => ({ id: channel.id, returns }), [channel.id, returns]);
  // A kind that reaches behind the bar passes `false` as its loading view, so no skeleton is drawn
  // up there.
  return (
    <ChannelContext value={shown}>
      <div className={styles.channel} data-behind-bar={kind.isBehindBar}>
        <SectionBoundary
          render={() => kind.render(channel)}
          loading={!kind.isBehindBar && <SkeletonView kind="plan" />}
        />
      </div>
    </ChannelContext>
  );
}
