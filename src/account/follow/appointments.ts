import { anyAsInt, type Infer, record, rowsOf, text } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { UserMarks, useMark } from "../../core/user_marks.ts";
import { Toasts } from "../../kit/toast.ts";

const toastMs = 3_500;

/** The live rooms that the user has just booked, or no longer wants. */
export const bookedRooms = new UserMarks<number>();

/** Whether the user has booked a room whose record says `recorded`: 1 for yes. The calling view is redrawn when that changes. */
export const useBooking = (roomId: number, recorded: number | boolean): boolean =>
  useMark(bookedRooms, roomId, Boolean(recorded));

/** A live room that is announced. */
export const LiveAppointmentRoomModel = bookedRooms.learnFrom(
  record({
    roomId: anyAsInt,
    roomTitle: text,
    startTime: text,
    /** 1 when the user is told as soon as it begins. */
    appointment: anyAsInt,
  }),
  ({ roomId, appointment }) => [roomId, appointment === 1],
);
export type LiveAppointmentRoomModel = Infer<typeof LiveAppointmentRoomModel>;

export async function fetchAppointmentRooms(
  expertId: string,
): Promise<ApiResponse<LiveAppointmentRoomModel[]>> {
  if (expertId === "") return ApiResponse.of([]);
  return AppNetwork.post("/plan/app-live/appointmentRoomList", {
    model: rowsOf(LiveAppointmentRoomModel, ({ roomId }) => roomId),
    data: { expertId },
  });
}

/** Books rooms, or ends that, if need be after a login. */
export async function setAppointment(roomIds: readonly number[], isBooked: boolean): Promise<boolean> {
  if (roomIds.length === 0 || !(await Session.ensureLoggedIn())) return false;
  const { success } = await AppNetwork.submit("/plan/app-live/appointment", {
    data: { roomIds, appointment: Number(isBooked) },
  });
  if (!success) return false;
  Toasts.show(isBooked ? "预约成功，开始前通知您" : "已取消预约", "centre", undefined, toastMs);
  bookedRooms.set(roomIds, isBooked);
  return true;
}
