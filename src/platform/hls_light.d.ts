/** The smaller build, which leaves out subtitles and protected streams, comes without types. */
declare module "hls.js/light" {
  export { default } from "hls.js";
}
