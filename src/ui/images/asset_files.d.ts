/** Made by vite/asset_files.ts. */
declare module "virtual:asset_files" {
  /** The paths of the pictures that are no drawings. */
  export const photographs: string[];
  /** The pictures that come with the app's code, as SVG elements by their paths. */
  export const carried: Record<string, string>;
}

/** Made there, too: those of a match's events, for `carryDrawings`. */
declare module "virtual:event_drawings" {
  export const eventDrawings: Record<string, string>;
}

/** The outline of a page with plans. */
declare module "virtual:outline_drawings" {
  export const outlineDrawings: Record<string, string>;
}
