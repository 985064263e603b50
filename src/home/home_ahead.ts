import { PayloadCipher } from "../core/net/payload_cipher.ts";
import { Container } from "../kit/container.ts";
import { ViewOwnedControllerRegistry } from "../kit/view_owned_registry.ts";
import { HomeFeedChannelController } from "./front/home_feed_channel_controller.ts";
import { HomePageController } from "./home_page_controller.ts";

/** Asks for the front page while the app is still starting, if it is what 首页 opens with. Its view takes it over. */
export async function askForHomeAhead(): Promise<void> {
  const { channel } = Container.find(HomePageController);
  if (channel?.rid !== "homepage_news") return;
  void PayloadCipher.loadKeys(); // the news come encrypted
  ViewOwnedControllerRegistry.lookup(
    HomeFeedChannelController,
    channel.id,
    () => new HomeFeedChannelController(channel),
  );
}
