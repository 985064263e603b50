/** Made by vite/asset_files.ts. */
declare module "virtual:asset_files" {
  const paths: string[];
  export default paths;
}
