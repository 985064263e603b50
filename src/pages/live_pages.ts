import { pageOpener } from "../core/navigation/page_opener.ts";

/** All live rooms that the user has booked. */
export const openAppointments = pageOpener<void>("/expertLive/subscribeLive");
