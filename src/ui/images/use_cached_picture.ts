import { useEffect, useState } from "react";
import type { FileCache } from "../../core/file_cache/file_cache.ts";

/** Where the calling view finds a picture that `cache` keeps; empty until it is there. */
export function useCachedPicture(cache: FileCache, address: string): string {
  const [url, setUrl] = useState("");
  useEffect(() => {
    let isWanted = true;
    let own = "";
    const show = (picture: Blob | null) => {
      if (!isWanted) return;
      own = picture ? URL.createObjectURL(picture) : "";
      setUrl(own || address); // a host may keep its pictures from apps that want them as files
    };
    if (address !== "") void cache.contentOf(address).then(show);
    return () => {
      isWanted = false;
      URL.revokeObjectURL(own);
      setUrl("");
    };
  }, [cache, address]);
  return url;
}
