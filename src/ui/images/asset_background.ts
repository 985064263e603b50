import { assetUrl } from "./asset_url.ts";

/** One of the app's own pictures as the style of what stands on it, which it fills. */
export const assetBackground = (name: string) => ({
  background: `url("${assetUrl(name)}") center / 100% 100% no-repeat`,
});
