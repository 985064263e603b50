import { ImageCache } from "../core/image_cache/image_cache.ts";

/** The covers of short videos. */
export const ShortVideoImageCache = new ImageCache("shortVideoCacheImage", { staleMs: 180_000 });
