/*
 * Joins the shared `ChannelsPage` to the controller of 发现, with a channel's icon as its mark.
 */
import { outlineDrawings } from "virtual:outline_drawings";
import { Container } from "../../kit/container.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { carryDrawings } from "../../ui/images/asset_url.ts";
import { ChannelsPage } from "../channels/channels_page.tsx";
import { DiscoverPageController } from "./discover_page_controller.ts";

// Runs once as the module loads, and so before the page first renders.
carryDrawings(outlineDrawings);

/** The main tab 发现. */
export const DiscoverPage = () => (
  <ChannelsPage
    controller={Container.find(DiscoverPageController)}
    renderMark={({ icon }) => icon !== "" && <AppImage src={icon} width="auto" height={16} />}
    fades
  />
);
