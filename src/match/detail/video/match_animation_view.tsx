/*
 * Shows an animation of the match from a web address inside a player box with a title bar. The
 * address is resolved against the app's own, and only http and https get a web view; anything else
 * leaves the place empty. The web view lives as long as the address stays the same and the
 * component is mounted.
 */
import { useEffect, useRef } from "react";
import { WebView, type WebViewHost } from "../../../platform/web_view.ts";
import { useFullScreen } from "../../../ui/use_full_screen.ts";
import type { MatchFacts } from "../match_facts.ts";
import styles from "./match_animation_view.module.css";
import { PlayerBox } from "./player_box.tsx";
import { TitleBarActionView } from "./title_bar_action_view.tsx";

interface MatchAnimationViewProps {
  facts: MatchFacts;
  onClose: () => void;
}

/** Somebody else's page, which draws the match as it goes. */
export function MatchAnimationView({ facts: { animation, sides }, onClose }: MatchAnimationViewProps) {
  // `turn` serves the rotate button and, in full screen, the back arrow too, so leaving the
  // animation from there takes two taps.
  const { isFull, turn } = useFullScreen();
  return (
    <PlayerBox
      height={221}
      isFull={isFull}
      controls={
        <TitleBarActionView
          title={sides.map(({ name }) => name).join(" vs ")}
          onBack={isFull ? turn : onClose}
          onRotate={turn}
        />
      }
    >
      <AnimationPage address={animation} />
    </PlayerBox>
  );
}

/** It only has to be seen, so the app doesn't listen to it. */
const silentHost: WebViewHost = {
  isTrusted: () => false,
  onLoadStart() {},
  onLoaded() {},
  onLoadError() {},
  onPlace() {},
  onMessage() {},
  onOtherApp() {},
};

export function AnimationPage({ address }: { address: string }) {
  const room = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (!URL.canParse(address, location.href)) return;
    const { protocol, href } = new URL(address, location.href);
    // `protocol` ends in its colon: "https:" passes, "javascript:" doesn't.
    if (!/^https?:$/.test(protocol)) return;
    // Made in the effect, as the ref has no element before the first render is in place.
    const page = new WebView(room.current!, silentHost);
    page.open({ address: href, isOwn: false, hasDialogs: false });
    // Runs before a new address opens its page and on unmounting, so pages don't pile up in the
    // same element.
    return () => page.dispose();
  }, [address]);
  return <div ref={room} className={styles.page} />;
}
