/*
 * Draws the editors' button in two forms, fixed in the bar or movable over the page, both opening
 * the same item. They share `FloatButtonImage`, which picks between an ordinary picture and a PAG
 * animation by the address.
 */
import { useEffect, useRef } from "react";
import { openResourceItem } from "../../core/navigation/open_resource_item.ts";
import { type PagAnimation, showPagAnimation } from "../../platform/pag_animation.ts";
import { useSettlingBox } from "../../ui/controls/use_settling_box.ts";
import { useLostPicture } from "../../ui/images/lost_pictures.ts";
import { useSeen } from "../../ui/use_seen.ts";
import type { FloatButtonModel } from "./float_button.ts";
import styles from "./float_button_view.module.css";

interface FloatButtonProps {
  button: FloatButtonModel;
}

/** In the bar of the channels. */
export const FloatButtonView = ({ button }: FloatButtonProps) => (
  <button
    type="button"
    className={styles.button}
    aria-label={button.item.title || "活动"}
    onClick={() => openResourceItem(button.item)}
  >
    <FloatButtonImage button={button} />
  </button>
);

/** Over the page: a finger can move it out of the way, to either side. */
export function FloatButtonOverlay({ button }: FloatButtonProps) {
  const { width, height, item } = button;
  const size = { "--width": `${width}px`, "--height": `${height}px` };
  // Half the height is taken off the middle, so the button starts out centred: a height of 44
  // gives `calc(50% - 22px)`.
  const { place, drag } = useSettlingBox({
    bottom: `calc(50% - ${height / 2}px)`,
    // Taps by pointer end here. The click handler below acts only on a `detail` of 0, as a key
    // press gives, or one tap would open the item twice.
    onTap: () => openResourceItem(item),
  });
  return (
    <div className={styles.room}>
      <button
        type="button"
        className={`${styles.button} ${styles.floating}`}
        style={{ ...place, ...size }}
        aria-label={item.title || "活动"}
        onClick={({ detail }) => detail === 0 && openResourceItem(item)} // by a key
        {...drag}
      >
        <FloatButtonImage button={button} />
      </button>
    </div>
  );
}

function FloatButtonImage({ button: { image, width, height } }: FloatButtonProps) {
  const { isMissing, onLoad, onError } = useLostPicture(image);
  // The query is cut off and case ignored, for the test alone: "/a.PAG?v=2" counts as an
  // animation, yet is loaded by its full address.
  const isAnimation = image.split("?")[0]!.toLowerCase().endsWith(".pag");
  if (isMissing) return null;
  return (
    <span className={styles.image} style={{ width, height }}>
      {isAnimation ? (
        <PagImage address={image} />
      ) : (
        <img src={image} alt="" draggable={false} onLoad={onLoad} onError={onError} />
      )}
    </span>
  );
}

/** Plays while it is seen, as an animated picture does by itself. */
function PagImage({ address }: { address: string }) {
  const place = useRef<HTMLSpanElement>(null);
  const animation = useRef<PagAnimation>(null);
  // Waits for the effect because the animation needs the mounted span. When the address changes,
  // React runs the cleanup first, so the ref still holds the old animation when it is disposed of.
  useEffect(() => {
    animation.current = showPagAnimation(place.current!, address);
    return () => animation.current!.dispose();
  }, [address]);
  // The `?.` covers a report that comes before the effect has created the animation.
  useSeen(place, (isSeen) => animation.current?.setPlaying(isSeen));
  return <span ref={place} />;
}
