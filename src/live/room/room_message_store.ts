import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { Controller } from "../../kit/controller.ts";
import type { Disposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { LoadedConversation } from "../../ui/page_states/loaded_conversation.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { type RoomMessage, SeverChatMessageType } from "./room_message.ts";

/** A room writes faster than anybody reads: what comes within this time is shown together. */
const gatheredMs = 100;
/** While several write at once, drawing each line by itself would keep a phone from everything else. */
const gatheredOfCrowdMs = 300;
const mostLines = 600;
/** Of those that have come below the lines that the user reads. */
const mostUnseen = 300;
const mostMentions = 100;

/** What happens in the room beside its chat; the views that show it listen. */
export type LiveRoomUiEvent =
  /** The host shows a plan or a pack. */
  | { kind: "showGoods"; type: number; id: number; goods: Record<string, unknown> }
  /** Somebody has given gifts, come in, or bought something. */
  | { kind: "showGift" | "enterMsg" | "order"; message: RoomMessage }
  /** This user was mentioned. */
  | { kind: "atUser"; message: RoomMessage };

const { normal, focus, enter, buy, atUser, gift, luckyBag, pushPlan, pushPack } = SeverChatMessageType;
const { notice, waiting, customeTitle, customEnter } = SeverChatMessageType;

const lineTypes: number[] = [
  normal,
  focus,
  buy,
  atUser,
  gift,
  luckyBag,
  notice,
  waiting,
  customeTitle,
  customEnter,
];

/** From one gift to the next, while nobody writes anything. */
const betweenGifts = 0.001;

/** The id of such a line, if it has one, names the gift or the bag, and not the line. */
const isGiftOrBag = ({ type }: RoomMessage): boolean => type === gift || type === luckyBag;

/** The server numbers what people write; 0 for gifts, lucky bags and the app's own lines. */
const numberOf = (line: RoomMessage): number => (isGiftOrBag(line) ? 0 : Math.max(line.id, 0));

/** Somebody has written it, and the server keeps it until it is taken back. */
const isWritten = ({ type }: RoomMessage): boolean => type === normal || type === atUser;

/** Whether it is for the chat: of what is told of a lucky bag only that there is one. */
const isLine = ({ type, message }: RoomMessage): boolean =>
  lineTypes.includes(type) && (type !== luckyBag || tryDecodeJsonMap(message)?.status === 1);

/** The chat of a live room, and the messages that are more than a line of it. */
export class LiveRoomMessageStore extends Controller {
  /** The lines, the newest last. */
  readonly lines: LoadedConversation<RoomMessage>;
  /** What was said to this user, the newest last. */
  readonly mentioned: LoadedForUser<readonly RoomMessage[]>;
  readonly events = new Emitter<LiveRoomUiEvent>();

  /** What the user has written and the server has yet to repeat, the oldest first. */
  private unrepeated: readonly RoomMessage[] = [];
  private waitingLines: RoomMessage[] = [];
  private gathering: Disposable | null = null;
  private isCrowded = false;

  /**
   * Where the lines stand, and what tells them apart: what somebody has written at its number, and what is given after it
   * at the next thousandths. Two gifts between the lines 41 and 42 are at 41.001 and 41.002, when they are heard and again
   * when the whole history comes: so they are known, and don't show twice.
   */
  private readonly places = new WeakMap<RoomMessage, number>();
  private newestPlace = 0;

  /** Both give the newest messages, the newest last. */
  constructor(
    private readonly fetch: () => Promise<ApiResponse<RoomMessage[]>>,
    fetchMentions: () => Promise<ApiResponse<readonly RoomMessage[]>>,
    isNews: (line: RoomMessage) => boolean,
  ) {
    super();
    this.mentioned = this.own(new LoadedForUser(fetchMentions, () => this.notify()));
    this.lines = this.own(
      new LoadedConversation(
        () => this.join(),
        () => this.notify(),
        {
          idOf: (line) => this.places.get(line) ?? 0,
          pageSize: Number.POSITIVE_INFINITY, // there is nothing to have before what comes at first
          isNews: (line) => numberOf(line) > 0 && isNews(line),
        },
      ),
    );
  }

  /** Of the newest message that the server has numbered; 0 when there is none. */
  get newestId(): number {
    return this.lines.rows.reduce((newest, line) => Math.max(newest, numberOf(line)), 0);
  }

  /** Takes what the server says, or what the app adds by itself. */
  add(message: RoomMessage): void {
    const { type, id, localShow } = message;
    if (type === pushPlan || type === pushPack) {
      const goods = { defaultPrice: 2, ...tryDecodeJsonMap(message.message) };
      this.events.emit({ kind: "showGoods", type, id, goods });
    }
    if (type === enter) this.events.emit({ kind: "enterMsg", message });
    if (type === gift) this.events.emit({ kind: "showGift", message });
    if (type === buy && localShow === 0) this.events.emit({ kind: "order", message });
    if (!isLine(message)) return;
    this.makeWayFor(message);
    this.newestPlace = this.place([message], this.newestPlace);
    this.waitingLines.push(message);
    this.gathering ??= this.after(this.isCrowded ? gatheredOfCrowdMs : gatheredMs, () => this.showWaiting());
  }

  /** Takes what the user has written, for as long as nobody repeats it to him. */
  addOwn(line: RoomMessage): void {
    this.add(line);
    this.unrepeated = [...this.unrepeated, line];
  }

  get mentions(): readonly RoomMessage[] {
    return this.mentioned.data ?? [];
  }

  addMention(message: RoomMessage): void {
    const isOther = ({ id }: RoomMessage) => id !== message.id;
    this.mentioned.change(
      (mentions) => [...mentions.filter(isOther), message].slice(-mostMentions),
      this.mentions,
    );
    this.events.emit({ kind: "atUser", message });
  }

  /** Takes a line back. */
  removeById(id: number): void {
    const isOther = (line: RoomMessage) => numberOf(line) !== id;
    this.mentioned.change((mentions) => mentions.filter(isOther));
    this.keep(isOther);
  }

  /** When the server repeats after all what the user has written, that takes the place of what the app has added. */
  private makeWayFor(line: RoomMessage): void {
    const ofUser = this.unrepeated.filter(({ userId }) => userId === line.userId);
    const own = ofUser.find(({ message }) => message === line.message) ?? ofUser[0]; // the server may mask words
    const isSame = (known: RoomMessage) => numberOf(known) === numberOf(line);
    if (!own || !isWritten(line) || [...this.lines.rows, ...this.waitingLines].some(isSame)) return;
    const isOther = (known: RoomMessage) => known !== own;
    this.unrepeated = this.unrepeated.filter(isOther);
    this.keep(isOther);
  }

  /** A gift then comes after another line, as it does in the history. */
  private keep(stays: (line: RoomMessage) => boolean): void {
    this.waitingLines = this.waitingLines.filter(stays);
    this.lines.change((rows) => {
      const left = rows.filter(stays);
      this.place(left, 0);
      return left;
    });
    this.newestPlace = this.place([...this.lines.rows, ...this.waitingLines], 0);
  }

  /** Gives each line its place, going on from that of the line before. Returns the newest. */
  private place(lines: readonly RoomMessage[], before: number): number {
    let newest = before;
    for (const line of lines) {
      const number = numberOf(line);
      if (number === 0 && !isGiftOrBag(line)) continue; // the app's own stay where they come
      const place = number || newest + betweenGifts;
      this.places.set(line, place);
      newest = Math.max(newest, place);
    }
    return newest;
  }

  private async join(): Promise<ApiResponse<RoomMessage[]>> {
    const known = this.lines.rows;
    const reply = await this.fetch();
    if (!reply.success) return reply;
    const lines = this.withoutBeginning(reply.data.filter(isLine), known);
    this.removeTakenBack(known, lines);
    for (const line of lines) this.makeWayFor(line);
    this.newestPlace = Math.max(this.newestPlace, this.place(lines, 0));
    return { ...reply, data: lines };
  }

  /** The app doesn't hear of what is taken back while it is away; then the history no longer has it. */
  private removeTakenBack(known: readonly RoomMessage[], history: readonly RoomMessage[]): void {
    const numbers = new Set(history.map(numberOf).filter((number) => number > 0));
    const oldest = Math.min(...numbers);
    const isGone = (line: RoomMessage) =>
      isWritten(line) && numberOf(line) >= oldest && !numbers.has(numberOf(line));
    const gone = new Set(known.filter(isGone));
    if (gone.size > 0) this.keep((line) => !gone.has(line));
  }

  /** Of gifts at the beginning of a later history nobody can tell their place: they were there before. */
  private withoutBeginning(history: RoomMessage[], known: readonly RoomMessage[]): RoomMessage[] {
    const isNumbered = (line: RoomMessage) => numberOf(line) > 0;
    const oldest = known.find(isNumbered);
    const first = history.findIndex(isNumbered);
    const isLater = oldest && first > 0 && numberOf(oldest) < numberOf(history[first]!);
    return isLater ? history.slice(first) : history;
  }

  private showWaiting(): void {
    this.gathering = null;
    this.isCrowded = this.waitingLines.length > 1;
    this.lines.add(...this.waitingLines.splice(0));
    this.lines.keepNewest(mostLines, mostUnseen);
  }
}
