import type { ReactNode } from "react";
import { useLostPicture } from "./lost_pictures.ts";

interface OptionalImageProps {
  src: string;
  /** Stands in for one that can't be had. */
  children?: ReactNode;
}

/** A picture of the network without which one sees what lies below it. */
export function OptionalImage({ src, children }: OptionalImageProps) {
  const { isMissing, onLoad, onError } = useLostPicture(src);
  if (src === "" || isMissing) return children;
  return <img src={src} alt="" draggable={false} onLoad={onLoad} onError={onError} />;
}
