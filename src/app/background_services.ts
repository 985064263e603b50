import { Container } from "../kit/container.ts";
import { offerPaidLiveRooms } from "../live/room/paid_live_room_float_entry.tsx";
import { InAppPurchaseService } from "../pay/in_app_purchase_service.ts";
import { loadLaunchResources } from "./launch/launch_resources.ts";

/** What works without being asked for. It loads once the first page is there. */
export function startBackgroundServices(): void {
  void loadLaunchResources();
  offerPaidLiveRooms();
  Container.find(InAppPurchaseService);
}
