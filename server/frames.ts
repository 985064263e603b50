/** What the backend says over the websocket, as the phones expect it: data is an object written as text. */
interface Frame {
  type: number;
  /** The live room, conversation or group that it belongs to. */
  tag?: string;
  data: string;
}

const frame = (type: number, data: object, tag?: number | string): Frame => ({
  type,
  ...(tag !== undefined && { tag: String(tag) }),
  data: JSON.stringify(data),
});

/** Something happens in a live room: a line of its chat, a gift, its end. */
export const liveFrame = (roomId: number | string, event: object): Frame => frame(2, event, roomId);
/** A message between a user and the service. */
export const chatFrame = (dialogId: number, message: object): Frame => frame(3, message, dialogId);
export const groupFrame = (groupId: number | string, message: object): Frame => frame(4, message, groupId);
/** Something that the app tells a user, such as that a plan has been published. */
export const userMessageFrame = (message: object): Frame => frame(7, message);
/** A push, which a vendor would bring to the phone by a way of his own. */
export const pushFrame = (push: object): Frame => frame(5000, push);
