import { type CSSProperties, useEffect, useState } from "react";
import { Connectivity } from "../../platform/connectivity.ts";
import styles from "./app_image.module.css";
import { assetUrl, carriedDrawing } from "./asset_url.ts";

/** Addresses that have been shown before: these come at once, without their placeholder. */
const arrived = new Set<string>();

/** On a bad line a picture may get lost, so each is asked for once more. */
const triedAgain = new Set<string>();
const retryMs = 5_000;

interface AppImageProps {
  /** A web address or one of the app's own pictures ("assets/images/…"). */
  src: string;
  /** One of the app's own pictures, shown while a web address is on its way and when it is missing. */
  placeholder?: string;
  width: number | string;
  height?: number | string;
  /** Of the corners; half the width makes a circle. */
  radius?: number;
  fit?: CSSProperties["objectFit"];
  /** What a screen reader says; empty for pictures that only decorate. */
  alt?: string;
  className?: string;
}

/** A picture that keeps its place, whether it comes or not. */
export function AppImage(picture: AppImageProps) {
  const drawing = picture.src.startsWith("assets/") && carriedDrawing(picture.src);
  return drawing ? <CarriedDrawing {...picture} drawing={drawing} /> : <LoadedImage {...picture} />;
}

function CarriedDrawing({
  drawing,
  width,
  height = width,
  radius,
  alt,
  className = "",
}: AppImageProps & { drawing: string }) {
  return (
    <span
      className={`${styles.drawing} ${className}`}
      {...(alt ? { role: "img", "aria-label": alt } : { "aria-hidden": true })}
      style={{ width, height, borderRadius: radius }}
      // biome-ignore lint/security/noDangerouslySetInnerHtml: it is the app's own
      dangerouslySetInnerHTML={{ __html: drawing }}
    />
  );
}

function LoadedImage({
  src,
  placeholder = "assets/images/common/placeholder/placeholder_picture.png",
  width,
  height = width,
  radius,
  fit = "cover",
  alt = "",
  className = "",
}: AppImageProps) {
  const [failed, setFailed] = useState("");
  /** Without network the placeholder may be missing, too: an empty place is better than the browser's own sign. */
  const [isBlank, setBlank] = useState(false);
  const [, setShown] = useState("");
  useEffect(() => {
    if (failed === "") return;
    const listener = Connectivity.changes.on((isOnline) => isOnline && setFailed(""));
    const retry = setTimeout(() => {
      if (!triedAgain.has(failed)) setFailed("");
      triedAgain.add(failed);
    }, retryMs);
    return () => {
      listener.dispose();
      clearTimeout(retry);
    };
  }, [failed]);
  const isOwn = src.startsWith("assets/");
  const isMissing = src === "" || failed === src;
  const isWaiting = !isOwn && !isMissing && !arrived.has(src);
  const placeholderUrl = assetUrl(placeholder);
  return (
    <img
      className={isWaiting ? `${styles.waiting} ${className}` : className}
      src={isMissing ? placeholderUrl : isOwn ? assetUrl(src) : src}
      alt={alt}
      loading="lazy" // after the page has been drawn, and not at all for what is replaced before that
      draggable={false}
      style={{
        ...(isWaiting && { "--placeholder": `url("${placeholderUrl}")` }),
        display: "block",
        flex: "none",
        width,
        height,
        borderRadius: radius,
        objectFit: fit,
        visibility: isMissing && (isOwn || isBlank) ? "hidden" : undefined,
        backgroundSize: isWaiting ? (fit === "contain" ? fit : "cover") : undefined,
      }}
      onLoad={() => {
        if (!isWaiting) return;
        arrived.add(src);
        triedAgain.delete(src);
        setShown(src);
      }}
      onError={() => {
        setBlank(isMissing);
        setFailed(src);
      }}
    />
  );
}
