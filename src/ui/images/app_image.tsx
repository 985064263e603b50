import { type CSSProperties, useState } from "react";
import styles from "./app_image.module.css";
import { assetUrl, carriedDrawing } from "./asset_url.ts";
import { useLostPicture } from "./lost_pictures.ts";

/** Addresses that have been shown before: these come at once, without their placeholder. */
const arrived = new Set<string>();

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
  const isOwn = src.startsWith("assets/");
  const address = isOwn ? assetUrl(src) : src;
  const lost = useLostPicture(address);
  /** Without network the placeholder may be missing, too: an empty place is better than the browser's own sign. */
  const [isBlank, setBlank] = useState(false);
  const [, setShown] = useState("");
  const isMissing = src === "" || lost.isMissing;
  const isWaiting = !isOwn && !isMissing && !arrived.has(src);
  const placeholderUrl = assetUrl(placeholder);
  return (
    <img
      className={isWaiting ? `${styles.waiting} ${className}` : className}
      src={isMissing ? placeholderUrl : address}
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
        lost.onLoad();
        if (!isWaiting) return;
        arrived.add(src);
        setShown(src);
      }}
      onError={() => {
        setBlank(isMissing);
        if (!isMissing) lost.onError();
      }}
    />
  );
}
