import { lateEndpoint } from "../../core/net/late_endpoint.ts";
import { Emitter } from "../../kit/emitter.ts";

const fetchRoomSummary = lateEndpoint(() =>
  import("../../live/room/live_room_api.ts").then((file) => file.LiveApi.fetchRoomSummary),
);

/** Whether somebody is live now: the channel 直播 shows it. The channels that tell of lives keep it true. */
export const LiveMark = {
  isOn: false,
  changes: new Emitter(),

  async refresh(): Promise<void> {
    const { success, data } = await fetchRoomSummary();
    if (success) LiveMark.set(data.living && data.total > 0);
  },

  set(isOn: boolean): void {
    if (isOn === LiveMark.isOn) return;
    LiveMark.isOn = isOn;
    LiveMark.changes.emit();
  },
};
