import { useEffect, useState } from "react";
import type { ImageCache } from "../../core/image_cache/image_cache.ts";

/** Where the page finds a picture that `cache` keeps; empty until that is known. */
export function useCachedPicture(cache: ImageCache, address: string): string {
  const [found, setFound] = useState({ address: "", file: "" });
  useEffect(() => {
    let isWanted = address !== "";
    if (isWanted)
      void cache.fileOf(address).then((file) => {
        // A host may keep its pictures from apps that want them as files.
        if (isWanted) setFound({ address, file: file ?? address });
      });
    return () => {
      isWanted = false;
    };
  }, [cache, address]);
  return found.address === address ? found.file : "";
}
