import { FileCache } from "../core/file_cache/file_cache.ts";

/** The covers of short videos. */
export const ShortVideoImageCache = new FileCache("shortVideoCacheImage", { staleMs: 180_000 });
