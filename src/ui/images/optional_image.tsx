import { useLostPicture } from "./lost_pictures.ts";

/** A picture of the network without which one sees what lies below it. */
export function OptionalImage({ src }: { src: string }) {
  const { isMissing, onLoad, onError } = useLostPicture(src);
  if (src === "" || isMissing) return null;
  return <img src={src} alt="" draggable={false} onLoad={onLoad} onError={onError} />;
}
