import { Container } from "../kit/container.ts";
import { useEmitter } from "../kit/use_emitter.ts";
import { ViewOwnedControllerRegistry } from "../kit/view_owned_registry.ts";
import { AppImage } from "../ui/images/app_image.tsx";
import { LivingIcon } from "../ui/images/living_icon.tsx";
import { ChannelsPage } from "./channels/channels_page.tsx";
import { LiveMark } from "./channels/live_mark.ts";
import { HomeFeedChannelController } from "./front/home_feed_channel_controller.ts";
import type { HomeChannelTab } from "./home_channels.tsx";
import { HomePageController } from "./home_page_controller.ts";

/** The main tab 首页. */
export const HomePage = () => (
  <ChannelsPage
    controller={Container.find(HomePageController)}
    renderMark={(channel) => <ChannelMark channel={channel} />}
    mayFloat
  />
);

function ChannelMark({ channel: { rid, icon } }: { channel: HomeChannelTab }) {
  const isLive = useEmitter(LiveMark.changes, () => LiveMark.isOn);
  if (isLive && rid === "homepage_live")
    return <LivingIcon src="assets/images/common/live_gif.gif" width={15} />;
  return icon === "" ? null : <AppImage src={icon} width={28} height={16} fit="cover" />;
}

/**
 * Asks for the front page while the app is still starting, if it is what 首页 opens with. Its view takes it over. Done when
 * its matches have come.
 */
export async function askForHomeAhead(): Promise<void> {
  const { channel } = Container.find(HomePageController);
  if (channel?.rid !== "homepage_news") return;
  const page = ViewOwnedControllerRegistry.lookup(
    HomeFeedChannelController,
    channel.id,
    () => new HomeFeedChannelController(channel),
  );
  await page.untilMatchesCame();
}
