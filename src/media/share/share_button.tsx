import { BarAction } from "../../ui/bars/bar_action.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { ShareContent } from "./share_content.ts";
import { ShareSheet } from "./share_sheet.tsx";

/** For the end of a page's bar. */
export const ShareButton = ({ content }: { content?: ShareContent }) => (
  <BarAction label="分享" onTap={() => ShareSheet.show(content)}>
    <AppImage src="assets/images/common/share/share.png" width={24} />
  </BarAction>
);
