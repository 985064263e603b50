/*
 * Wraps a title, a summary and an optional destination in a push frame and hands it to the backend
 * for one user or for everyone. A control endpoint lets such a push be triggered by hand.
 */
import { randomUUID } from "node:crypto";
import type { Audience, Backend } from "../backend.ts";
import { pushFrame } from "../frames.ts";

interface Push {
  title: string;
  summary: string;
  /** Where it leads. */
  jump?: { path: string; arguments?: object };
}

/**
 * The destination travels as JSON text under slh; without one, extraMap is empty.
 */
export const pushTo = (backend: Backend, to: Audience, { title, summary, jump }: Push): void =>
  backend.push(
    to,
    pushFrame({
      traceId: randomUUID(),
      title,
      summary,
      extraMap: jump ? { slh: JSON.stringify(jump) } : {},
    }),
  );

/** What comes to a phone although nobody has asked for it. */
export function pushNotifications(backend: Backend): void {
  // The order is spread last, so given fields replace the default title and summary.
  backend.control(
    "POST /demo/notification",
    '{"title": "…", "summary": "…", "jump": {"path": "/freePlan"}, "userId": "1000001"}: pushes it to the phones of a user, ' +
      "or to all",
    ({ userId, ...order }: Partial<Push> & { userId?: string }) =>
      pushTo(backend, userId ? { userId } : "everyone", {
        title: "赛澜汇",
        summary: "您有新的消息",
        ...order,
      }),
  );
}
