/*
 * Runs the conversations between a member and the service, whose replies are written here too.
 * Each user's dialogs are part of his own data and are opened on first use. A line from either
 * side goes through say, which stores it and pushes it to the user's phones; what he sends is
 * answered after a short delay. Message ids are drawn from one row across a user's dialogs,
 * because reading and recalling find the dialog by message id alone. A recalled message stays in
 * place and is only marked.
 */
import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { chatFrame } from "../frames.ts";
import { type User, userPart } from "../users.ts";
import { timeText } from "../world/days.ts";
import { findExpert } from "../world/experts.ts";
import { menuPictureOf, portraitOf } from "../world/pictures.ts";
import { chatCouponEndpoints } from "./chat_coupons.ts";
import {
  cardsFor,
  historyPageSize,
  idAfter,
  isOld,
  type Line,
  LineType,
  recallTag,
  text,
} from "./chat_lines.ts";

/** Who writes; codes of the protocol. */
const Sender = { user: 1, staff: 2, system: 32 } as const;
type Sender = (typeof Sender)[keyof typeof Sender];

/**
 * Marks the system line that tells the user he has been passed on.
 */
const transferTag = 5;

interface Message extends Line {
  id: number;
  time: number;
  send: Sender;
  serviceId: number;
  tag?: number;
  isRecalled?: boolean;
}

interface Dialog {
  id: number;
  /** Who looks after the user now. */
  serviceId: number;
  /** The oldest first. */
  messages: Message[];
  /** The user has read up to this message. */
  read: number;
}

const platformService = 1;
/** Looks after the members, one by one. */
export const membersService = 2001;
const headOffice = 2002;

const serviceNames: Record<number, string> = {
  [platformService]: "平台客服",
  [membersService]: "客服小澜",
  [headOffice]: "客服主管阿宁",
};

/** Every other expert has somebody who answers for him. */
export function serviceOf(id: number) {
  // Fixed names come first; any other number is taken as an expert's. If there is no such expert,
  // the name becomes 专家的助理.
  const name = serviceNames[id] ?? `${findExpert(String(id))?.name ?? "专家"}的助理`;
  // An assistant has the number of the expert, but not the face.
  return { serviceName: name, serviceLogo: portraitOf({ id: `${id}0`, name }) };
}

const hour = 3_600_000;

/**
 * The oldest stands first, as in a dialog, because dialogOf keeps this order.
 */
const past: [hoursAgo: number, send: Sender, content: string][] = [
  [75, Sender.staff, "您好，我是您的专属客服小澜，有什么可以帮您？"],
  [74.9, Sender.user, "昨天买的方案没开赛就取消了，会退钻吗"],
  [74.8, Sender.staff, "会的，比赛取消后方案自动退款，钻已经回到您的账户。"],
  [26, Sender.staff, "周末焦点战的方案已经上线，需要我发给您看看吗？"],
  [25.9, Sender.user, "好"],
];

const firstDialog = 10_001;

/**
 * A regular user starts with the past conversation, anybody else with no dialog.
 */
const dialogsOf = userPart("service_dialogs", ({ isRegular }): { list: Dialog[] } => ({
  list: isRegular ? [dialogOf(firstDialog, membersService, past)] : [],
}));

function dialogOf(id: number, serviceId: number, lines: typeof past): Dialog {
  const messages = lines.map(([hoursAgo, send, content]): Message => {
    const time = Date.now() - hoursAgo * hour;
    return { id: idAfter(0, time), time, send, serviceId, ...text(content) };
  });
  // The last but one of the past lines is the staff's latest, so a regular user starts with
  // nothing unread. An empty dialog starts at 0.
  return { id, serviceId, messages, read: messages.at(-2)?.id ?? 0 };
}

/**
 * Turns a stored message into what the app gets: time and isRecalled go out under other names. The
 * name and the face follow the message's own serviceId, so older lines keep their writer after a
 * transfer.
 */
const messageRow = ({ time, isRecalled = false, ...message }: Message) => ({
  ...message,
  createTime: time,
  isRevoke: isRecalled,
  kefuId: message.serviceId,
  kefuName: serviceOf(message.serviceId).serviceName,
  kefuLogo: serviceOf(message.serviceId).serviceLogo,
});

/** The page 我的客服. */
const contactsAt = (origin: string) => [
  {
    title: "app_online",
    button: "在线客服",
    content: "9:00-24:00",
    href: "/",
    imgUrl: menuPictureOf("headphone", 215),
  },
  {
    title: "wx_online",
    button: "微信客服",
    content: "立即咨询",
    href: "https://work.weixin.qq.com/kfid/demo",
    imgUrl: menuPictureOf("speech-balloon", 140),
    extInfo: JSON.stringify({ corpId: "demo", tip: "即将打开微信，与客服对话" }),
  },
  { title: "email", button: "客服邮箱", content: "kefu@example.com", imgUrl: menuPictureOf("envelope", 30) },
  {
    title: "help",
    button: "常见问题",
    href: `${origin}/h5/#/questions`,
    imgUrl: menuPictureOf("red-question-mark", 265),
    extInfo: JSON.stringify({ title: "常见问题" }),
  },
];

const answerMs = 1_200;

/** Conversations with the service, which answers by itself. */
export function serviceChatEndpoints(backend: Backend): void {
  const cards = cardsFor(backend.world);

  // Finds the user's dialog with a service or opens an empty one. A number that belongs neither to
  // the fixed services nor to an expert is refused, so nothing is stored for it.
  const dialogWith = (user: User, serviceId: number): Dialog => {
    const { list } = dialogsOf(user);
    let dialog = list.find((other) => other.serviceId === serviceId);
    if (!dialog) {
      if (!serviceNames[serviceId] && !findExpert(String(serviceId))) throw new Refusal(404, "该客服不存在");
      // Opened dialogs are numbered from 10,002 on, even for a user without the past conversation;
      // the next one gets 10,003.
      dialog = dialogOf(Math.max(firstDialog, ...list.map(({ id }) => id)) + 1, serviceId, []);
      list.push(dialog);
    }
    return dialog;
  };
  // Looks at the last message of each dialog, which is enough because messages are added at the
  // end. Without any message it is 0.
  const newestId = (user: User) =>
    Math.max(0, ...dialogsOf(user).list.map(({ messages }) => messages.at(-1)?.id ?? 0));

  // Returns the stored object itself, not a copy, so that recall can mark it later.
  const say = (user: User, dialog: Dialog, line: Line & { send: Sender; tag?: number }): Message => {
    const message = { id: idAfter(newestId(user)), time: Date.now(), serviceId: dialog.serviceId, ...line };
    dialog.messages.push(message);
    backend.push({ userId: user.id }, chatFrame(dialog.id, messageRow(message)));
    return message;
  };
  // The recall tag is put on the pushed frame only; in the history isRevoke tells of it.
  const recall = (user: User, dialog: Dialog, message: Message) => {
    message.isRecalled = true;
    backend.push({ userId: user.id }, chatFrame(dialog.id, { ...messageRow(message), tag: recallTag }));
  };

  // The order of the tests decides: the kind of line first, then the transfer, the recall and the
  // cards, and thanks last. A text with both 转接 and 撤回 is only transferred.
  const answer = (user: User, dialog: Dialog, line: Line) => {
    const asks = (word: string) => line.type === LineType.text && line.content.includes(word);
    const reply = (content: Line) => say(user, dialog, { ...content, send: Sender.staff });
    if (line.type === LineType.coupon) return reply(text("优惠券已经放进您的账户，下单时自动抵扣。"));
    if (line.type === LineType.image) return reply(text("图片收到了，我核实一下，稍等。"));
    if (asks("转接")) {
      // Changed before anything is said, so the notice and the greeting already carry 2002. From
      // now on the dialog is found under that number.
      dialog.serviceId = headOffice;
      say(user, dialog, { ...text("已为您转接客服主管阿宁"), send: Sender.system, tag: transferTag });
      return reply(text("您好，我是阿宁，前面的对话我看过了。"));
    }
    if (asks("撤回")) {
      const mistake = reply(text("这条发错了"));
      // The wrong line stands for 1,200 ms before it is taken back, so the user sees it come and
      // go.
      return backend.after(answerMs, () => recall(user, dialog, mistake));
    }
    // The first card whose word occurs anywhere in the text is sent.
    const card = Object.keys(cards).find(asks);
    return reply(
      card ? cards[card]!() : text(asks("谢谢") ? "不客气，祝您看球愉快！" : "收到，马上为您处理。"),
    );
  };

  chatCouponEndpoints(backend);
  backend.configure((origin) => ({ app_res_contact: contactsAt(origin) }));

  backend.on("/cs/app-dialog/serviceList", (_, caller) => {
    const user = backend.member(caller);
    // Opens the dialog with the platform service if need be, so that the list has it from the
    // first visit.
    dialogWith(user, platformService);
    // Nobody has a conversation with a service at which he has only looked; for these two the app has a greeting.
    const isBegun = ({ serviceId, messages }: Dialog) =>
      messages.length > 0 || [platformService, membersService].includes(serviceId);
    const begun = dialogsOf(user).list.filter(isBegun);
    // Only lines of the staff count as unread; system notices and the user's own do not.
    return begun.map(({ id, serviceId, messages, read }) => {
      const last = messages.at(-1);
      return {
        id,
        serviceId,
        defaultServiceId: membersService,
        ...serviceOf(serviceId),
        ...(last && {
          lastContent: last.isRecalled ? "消息已撤回" : last.content,
          lastTime: timeText(last.time),
          lastType: last.isRecalled ? LineType.text : last.type,
        }),
        unReadCnt: messages.filter((message) => message.send === Sender.staff && message.id > read).length,
        status: 1,
      };
    });
  });

  backend.on("/cs/app-dialog/list", ({ minId, serviceId }, caller) => {
    const user = backend.member(caller);
    const { id, messages } = dialogWith(user, serviceId);
    // A minId of 0 asks for the newest page, any other for the messages just before it. The slice
    // takes the end of what is left and is then turned, so the newest comes first.
    const older = messages.filter((message) => minId === 0 || message.id < minId);
    return { id, serviceId, list: older.slice(-historyPageSize).reverse().map(messageRow) };
  });

  backend.on("/cs/app-dialog/read", ({ detailId }, caller) => {
    for (const dialog of dialogsOf(backend.member(caller)).list) {
      const isMeant = detailId === 0 || dialog.messages.some(({ id }) => id === detailId);
      // With a detailId of 0 each dialog is read up to its last message. The larger value wins, so
      // a late call with an older id does not make messages unread again.
      if (isMeant) dialog.read = Math.max(dialog.read, detailId || (dialog.messages.at(-1)?.id ?? 0));
    }
  });

  backend.on("/cs/app-dialog/send", ({ dialogId, type, content }, caller) => {
    const user = backend.member(caller);
    const dialog = dialogsOf(user).list.find(({ id }) => id === dialogId);
    if (!dialog) throw new Refusal(404, "会话不存在，请重新进入");
    if (String(content).trim() === "") throw new Refusal(400, "消息内容不能为空");
    const message = say(user, dialog, { type, content, send: Sender.user });
    // The row is returned at once and the answer follows by push.
    backend.after(answerMs, () => answer(user, dialog, message));
    return messageRow(message);
  });

  backend.on("/cs/app-dialog/revokeMessage", (id: number, caller) => {
    const user = backend.member(caller);
    const dialog = dialogsOf(user).list.find(({ messages }) => messages.some((one) => one.id === id));
    // The sender is tested too, so a user cannot take back a line of the staff.
    const message = dialog?.messages.find((one) => one.id === id && one.send === Sender.user);
    if (!dialog || !message) throw new Refusal(404, "消息不存在");
    if (isOld(message)) throw new Refusal(400, "消息发送时间过长，无法撤回");
    recall(user, dialog, message);
  });

  backend.control(
    "POST /demo/service_message",
    '{"userId": "1000001", "serviceId": 2001, "text": "在吗", "times": 1}: the service writes to a user; a word such as ' +
      `${Object.keys(cards).join(", ")} sends that card`,
    ({ userId, serviceId = membersService, text: content = "在吗", times = 1 }) => {
      const user = backend.users.find(String(userId));
      if (!user) throw new Refusal(404, "there is no such user");
      // A text that is exactly the word of a card sends the card; here, unlike in answer,
      // containing it is not enough.
      const line = cards[content]?.() ?? text(content);
      const dialog = dialogWith(user, serviceId);
      for (let index = 0; index < times; index++) say(user, dialog, { ...line, send: Sender.staff });
    },
  );
}
