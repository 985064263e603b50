import type { Audience, Backend } from "../backend.ts";
import { pushFrame } from "../frames.ts";
import { onAir } from "../world/rooms.ts";
import { appointmentsOf } from "./live_rooms.ts";

interface Push {
  title?: string;
  summary?: string;
  /** Where it leads. */
  jump?: { path: string; arguments?: object };
  userId?: string;
}

/** What comes to a phone although nobody has asked for it. */
export function pushNotifications(backend: Backend): void {
  let count = 0;
  const push = (to: Audience, { title, summary, jump }: Push) =>
    backend.push(
      to,
      pushFrame({
        traceId: String(++count),
        title,
        summary,
        extraMap: jump ? { slh: JSON.stringify(jump) } : {},
      }),
    );

  backend.control(
    "POST /demo/notification",
    '{"title": "…", "summary": "…", "jump": {"path": "/freePlan"}, "userId": "1000001"}: pushes it to the phones of a user, ' +
      "or to all",
    ({ userId, ...order }: Push) =>
      push(userId ? { userId } : "everyone", { title: "赛澜汇", summary: "您有新的消息", ...order }),
  );
  backend.control(
    "POST /demo/live_start",
    '{"userId": "1000001", "rooms": 1}: live rooms begin which the user has booked',
    ({ userId, rooms: wanted = 1 }: { userId: string; rooms?: number }) => {
      const user = backend.users.find(userId);
      const begun = backend.world.rooms.all().filter(({ status }) => status === onAir);
      for (const { liveId, expertId, expertName, title } of user ? begun.slice(0, wanted) : []) {
        appointmentsOf(user!).rooms.add(liveId);
        push(
          { userId },
          {
            title: `${expertName}开播了`,
            summary: title,
            jump: {
              path: "/expertLive/expertLivePage",
              arguments: { pushCode: "roomAppointment", expertId, roomId: liveId },
            },
          },
        );
      }
    },
  );
}
