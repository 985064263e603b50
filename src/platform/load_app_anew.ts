import { isServerThere } from "../kit/late_files.ts";

/** Not without network, which gives false: the browser would put its own page in the place of the app. */
export async function loadAppAnew(): Promise<boolean> {
  if (!(await isServerThere())) return false;
  location.reload();
  return true;
}
