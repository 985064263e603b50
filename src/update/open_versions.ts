/*
 * Builds openers for two page paths; the second takes the version entry it passes along.
 */
import { pageOpener } from "../core/navigation/page_opener.ts";
import type { VersionInfo } from "./version_api.ts";

export const openVersionHistory = pageOpener<void>("/my/about/versions");

export const openVersion = pageOpener<{ entry: VersionInfo }>("/my/about/version", ({ entry }) => ({
  entry: entry as VersionInfo,
}));
