/*
 * Registers on a backend the requests that order faults and outages, push frames and show what
 * apps have sent. Orders of faults are only noted in the shared Faults, and take effect when a
 * later reply or frame asks for them. A reset registers all of this again on a new backend, while
 * the faults and sockets stay the same objects.
 */
import type { Backend } from "../backend.ts";
import type { Fault, Faults, FrameFault, OutageOrder } from "./faults.ts";
import type { Sockets } from "./sockets.ts";

/** The controls of the line between app and backend. */
export function lineControls(backend: Backend, faults: Faults, sockets: Sockets): void {
  // The list is made when it is asked for, so it also holds controls registered later, such as the
  // reset.
  backend.control("GET /demo", "this list", () =>
    Object.fromEntries([...backend.controls].map(([request, { use }]) => [request, use])),
  );

  backend.control(
    "POST /demo/fault",
    '{"kind": "status", "path": "/match/", "times": 1, "delayMs": 0}: the next replies of a path, of all paths below ' +
      'one that ends in "/", or of all paths. "status" fails with "status": 500 and "refuse" answers with "code" and ' +
      '"tip": what was ordered is not carried out. "garble" and "cut" spoil the answer of what was carried out. "delay" ' +
      'only waits, "repeat" gives the reply before once more',
    (fault: Fault) => faults.plan(fault),
  );
  backend.control(
    "POST /demo/frame_fault",
    '{"kind": "lose", "type": 3, "times": 1, "delayMs": 0}: the next frames of a type, or of any, that the backend ' +
      'pushes. "lose" sends none, "delay" sends them late, "double" twice',
    (fault: FrameFault) => faults.planForFrames(fault),
  );

  const outage = (order: OutageOrder, of: "backend" | "socket") => {
    // The outage is set before the sockets are dropped, so that an app which reconnects at once is
    // already refused.
    faults[of].set(order);
    if (order.down) sockets.dropAll();
  };
  backend.control(
    "POST /demo/backend",
    '{"down": true, "forMs": 5000}: the whole backend is gone, for a while or until {"down": false}',
    (order) => outage(order, "backend"),
  );
  backend.control("POST /demo/socket", "the same for the websocket alone", (order) =>
    outage(order, "socket"),
  );

  // With neither "userId" nor "roomId" the frame goes to everyone.
  backend.control(
    "POST /demo/push",
    '{"frame": {"type": 7}, "userId": "1000001"}: sends a frame to the apps of a user, of a "roomId", or to all',
    ({ frame, ...to }) => backend.push("userId" in to || "roomId" in to ? to : "everyone", frame),
  );
  backend.control(
    "GET /demo/frames",
    "the latest frames that apps have sent over the websocket, heartbeats left out",
    () => sockets.received,
  );
}
