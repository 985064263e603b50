import { precacheImages } from "../ui/images/precache_images.ts";
import { defaultGridRows, defaultListRows } from "./mine_menu_rows.ts";
import { MinePage } from "./mine_page.tsx";
import { loadFirstMenus } from "./mine_page_controller.ts";

const pictures = [
  "assets/images/mine/mine_vip_bg.png",
  "assets/images/mine/mine_vip_text.png",
  "assets/images/mine/mine_qr.png",
  "assets/images/mine/mine_setting_white.png",
  "assets/images/common/placeholder/placeholder_user_logo.png",
  "assets/images/common/arrow/arrow_right.png",
  "assets/images/vip/vip_arrow.png",
];

/** Fetches what the page shows to everybody, so that it opens whole at the first tap. */
export function loadMinePage() {
  const icons = [...defaultGridRows, ...defaultListRows()].map(({ icon }) => icon);
  for (const picture of [...pictures, ...icons]) void precacheImages([picture]); // all at once: much else is on its way
  void loadFirstMenus();
  return MinePage;
}
