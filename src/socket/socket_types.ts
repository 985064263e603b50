import { looseInt } from "../core/json/loose_values.ts";

/** A JSON object that came over the websocket. */
export type SocketFrame = Record<string, unknown>;

/** What a frame is about, with the code that stands in its member "type". */
export const SocketEventType = {
  heartbeat: 1,
  liveMessage: 2,
  chatMessage: 3,
  groupMessage: 4,
  userCenterMessage: 7,
  userLogNotify: 10,
  /** In place of a vendor's push, from the demo backend. */
  push: 5000,
  unknown: -1,
} as const;
export type SocketEventType = (typeof SocketEventType)[keyof typeof SocketEventType];

export const socketEventTypeOf = (code: number): SocketEventType =>
  Object.values(SocketEventType).find((type) => type === code) ?? SocketEventType.unknown;

export const SocketConnectionState = {
  disconnected: "disconnected",
  connecting: "connecting",
  connected: "connected",
  reconnecting: "reconnecting",
} as const;
export type SocketConnectionState = (typeof SocketConnectionState)[keyof typeof SocketConnectionState];

/** A whole number that may come as text; -1 when it is none. */
export const codeOf = (value: unknown): number => looseInt.fromJson(value) ?? -1;
