import { useLostPicture } from "./lost_pictures.ts";

interface OptionalImageProps {
  src: string;
  className?: string;
}

/** A picture of the network without which one sees what lies below it. */
export function OptionalImage({ src, className }: OptionalImageProps) {
  const { isMissing, onLoad, onError } = useLostPicture(src);
  if (src === "" || isMissing) return null;
  return <img className={className} src={src} alt="" draggable={false} onLoad={onLoad} onError={onError} />;
}
