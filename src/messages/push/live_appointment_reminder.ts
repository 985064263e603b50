import { AppRouter } from "../../core/navigation/app_router.ts";
import { untilPages } from "../../core/navigation/until_pages.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Service } from "../../kit/service.ts";
import { Unasked } from "../../kit/unasked.ts";
import { LiveApi, onAir } from "../../live/room/live_room_api.ts";
import { vibrateOnce } from "../../platform/vibration.ts";
import {
  isAlertOnTop,
  isInRoom,
  LiveAppointmentAlertController,
  showLiveAppointmentAlert,
} from "./live_appointment_alert.tsx";

interface LiveStart {
  expertId: string;
  roomId: number;
}

const betweenRemindersMs = 300;

/** Whoever pays or answers something isn't interrupted. */
const mayInterrupt = () => AppRouter.stack.top?.kind === "page" || isAlertOnTop();

/** Tells the user that a room has begun which he has booked. Several rooms share one alert. */
export class LiveAppointmentReminder extends Service {
  private checks: Promise<unknown> = Promise.resolve();
  /** A push and a message may tell of the same start. */
  private readonly told = new Set<string>();

  /** One after the other; true when the user was told. */
  enqueue(start: LiveStart): Promise<boolean> {
    const check = this.checks.then(() => this.remind(start));
    this.checks = check.then(() => new Promise<void>((resolve) => this.after(betweenRemindersMs, resolve)));
    return check;
  }

  private async remind({ expertId, roomId }: LiveStart): Promise<boolean> {
    const { userId } = Session;
    await untilPages(mayInterrupt);
    if (roomId < 1 || isInRoom(roomId)) return false;
    const { data: room } = await LiveApi.fetchRoom({ liveId: roomId, expertId });
    if (isInRoom(roomId) || !mayInterrupt()) return this.remind({ expertId, roomId }); // he has gone on meanwhile
    if (room?.status !== onAir || room.userAppointment !== 1 || userId !== Session.userId) return false;
    const start = `${roomId} ${room.startTime}`;
    if (this.told.has(start)) return false;
    this.told.add(start);
    const alert = Container.findOrNull(LiveAppointmentAlertController);
    alert?.add(room);
    if (!alert || !isAlertOnTop()) Unasked.run(() => showLiveAppointmentAlert(alert?.rooms ?? [room]));
    vibrateOnce();
    return true;
  }
}
