/** Made by vite/asset_files.ts. */
declare module "virtual:asset_files" {
  const paths: string[];
  export default paths;
  /** The pictures that come with the app's code, as SVG elements by their paths. */
  export const carried: Record<string, string>;
}
