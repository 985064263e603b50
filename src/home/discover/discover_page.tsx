import { Container } from "../../kit/container.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ChannelsPage } from "../channels/channels_page.tsx";
import { DiscoverPageController } from "./discover_page_controller.ts";

/** The main tab 发现. */
export const DiscoverPage = () => (
  <ChannelsPage
    controller={Container.find(DiscoverPageController)}
    renderMark={({ icon }) => icon !== "" && <AppImage src={icon} width="auto" height={16} />}
  />
);
