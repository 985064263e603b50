import { Emitter } from "../../kit/emitter.ts";

/** Whether somebody is live now: the channel 直播 shows it. The channels that tell of lives keep it true. */
export const LiveMark = {
  isOn: false,
  changes: new Emitter(),

  set(isOn: boolean): void {
    if (isOn === LiveMark.isOn) return;
    LiveMark.isOn = isOn;
    LiveMark.changes.emit();
  },
};
