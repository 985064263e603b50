import { fetchAppointmentRooms, type LiveAppointmentRoomModel } from "../../account/follow/appointments.ts";
import { ExpertFollows } from "../../account/follow/follows.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { isLiveRoomPath } from "../../core/navigation/live_room_path.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { ApiResponse, expiredLoginCode, isForLater } from "../../core/net/api_response.ts";
import { pauseAfter } from "../../core/net/next_try.ts";
import { Session } from "../../core/session.ts";
import { fetchExpertProfile } from "../../expert/home/expert_home_api.ts";
import { Controller } from "../../kit/controller.ts";
import { disposable, MutableDisposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { showToastMessage, showUnlessTold } from "../../kit/toast.ts";
import { ViewOwnedControllerRegistry } from "../../kit/view_owned_registry.ts";
import { openLiveChannel, openLiveRoom } from "../../pages/live_pages.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { ChatDraft } from "../chat/chat_draft.ts";
import { RoomTips } from "../chat/room_tips.ts";
import { ToolBarTip } from "../chat/tool_bar_tip.ts";
import { RoomGoods } from "../goods/room_goods.ts";
import { RoomBags } from "../lucky_bags/room_bags.ts";
import { LiveRoom } from "./live_room.ts";
import { ChatInfoModel, LiveApi, type LiveInfoModel, type LiveRoomDetailModel } from "./live_room_api.ts";
import { fetchMatchHead } from "./match_head.ts";
import { isControl, isUser, type RoomMessage, SeverChatMessageType } from "./room_message.ts";
import { LiveRoomMessageStore } from "./room_message_store.ts";
import { noticesOf } from "./room_notices.ts";
import { RoomPurchase } from "./room_purchase.ts";

const thrownOut = 1;
const mayOnlyRead = 2;

/** How the user has come to the room. */
export interface RoomArguments {
  /** From the page of its match, to which the match row then leads back. */
  fromMatch: boolean;
}

/**
 * A live room around its picture: who hosts it, about which match, its chat, and whatever else belongs to the broadcast
 * rather than to the views that show it. It is there as long as the room's page, or its stream in the small window.
 */
export class LivePageController extends Controller {
  readonly room: LiveRoom;
  readonly messages: LiveRoomMessageStore;
  /** Null for a room without a match. */
  readonly match = this.own(
    new Loaded(
      () => this.fetchMatch(),
      () => this.notify(),
    ),
  );
  /** Null when there is no such expert. */
  readonly expert = this.own(
    new LoadedForUser(
      () => this.fetchHost(),
      () => this.notify(),
    ),
  );
  /** What the host has announced. */
  readonly announced = this.own(
    new LoadedForUser(
      () => fetchAppointmentRooms(this.detail.expertId),
      () => this.notify(),
    ),
  );
  readonly bags = this.own(new RoomBags(this));
  readonly tips = this.own(new RoomTips(this));
  readonly goods = this.own(new RoomGoods(this));
  readonly toolBarTip = this.own(new ToolBarTip(this));
  readonly draft = this.own(new ChatDraft(this));
  /** The user or the line was away. What the host did meanwhile went by unheard: whoever shows it asks anew. */
  readonly returns = new Emitter();
  chatInfo = ChatInfoModel.create();
  /** The user may read the chat, and not write. */
  isMuted = false;
  /** The user looks at the room's page. */
  isSeen = false;
  readonly enteredAt = Date.now();
  private readonly purchase: RoomPurchase;
  private hasNotices = false;
  private hasLeft = false;

  private readonly current = this.own(new KeptCurrent(() => this.comeBack(), { isLive: false }));
  private readonly joining = this.latest();
  private readonly retry = this.own(new MutableDisposable());
  private lostJoins = 0;

  constructor(
    detail: LiveRoomDetailModel,
    public args: RoomArguments,
  ) {
    super();
    this.room = new LiveRoom(detail);
    this.room.keepAlive = () => ViewOwnedControllerRegistry.keep(this);
    this.purchase = new RoomPurchase(this.room);
    this.messages = new LiveRoomMessageStore(
      () => this.joinChat(),
      () => this.fetchMentions(),
      ({ userId }) => userId !== Session.userId,
    );
  }

  override onInit(): void {
    this.own(this.room.init());
    this.own(this.messages.init());
    this.own(this.purchase.init());
    this.own(disposable(this.room.subscribe("", () => this.followRoom())));
    this.own(this.room.heard.on((message) => this.hear(message)));
    this.own(Session.changes.on(() => this.join()));
    this.own(AppSocketClient.connected.on(() => this.catchUp()));
    AppLogger.info("LiveRoute", "进入直播间", { roomId: this.roomId });
    void this.match.load();
    this.loadAnew();
    void this.join();
    for (const part of [this.bags, this.tips, this.goods, this.toolBarTip, this.draft]) part.init();
  }

  override onClose(): void {
    const staySeconds = Math.floor((Date.now() - this.enteredAt) / 1_000);
    AppLogger.info("LiveRoute", "离开直播间", { roomId: this.roomId, staySeconds });
    void LiveApi.leaveChat(this.roomId);
  }

  get roomId(): number {
    return this.room.roomId;
  }

  get detail(): LiveRoomDetailModel {
    return this.room.detail;
  }

  /** That of its match. */
  get sport(): MatchSportsType {
    const { basketball, football } = MatchSportsType;
    return this.detail.sportsId === basketball ? basketball : football;
  }

  get isFollowed(): boolean {
    return ExpertFollows.has(this.detail.expertId, this.expert.data?.isFocus ?? 0);
  }

  /** The broadcasts of the host that can be booked; this one no longer once it has begun. */
  get nextRooms(): readonly LiveAppointmentRoomModel[] {
    const rooms = this.announced.data ?? [];
    return this.room.hasBegun ? rooms.filter(({ roomId }) => roomId !== this.roomId) : rooms;
  }

  /** Other rooms that are on air. */
  get relatedRooms(): readonly LiveInfoModel[] {
    return this.detail.roomLivingList.filter(({ liveId }) => liveId !== this.roomId);
  }

  /** The page is open, maybe once more: `detail` is what was learnt before it was. Gives what to do when it closes. */
  enter(detail: LiveRoomDetailModel, args: RoomArguments): () => void {
    this.args = args;
    if (detail !== this.detail) this.room.take(detail);
    PageTrailService.recordPage(PageType.liveRoom, this.roomId);
    return () => PageTrailService.leave(PageType.liveRoom, this.roomId);
  }

  setSeen(isSeen: boolean): void {
    this.isSeen = isSeen;
    this.room.setWatched("page", isSeen);
    this.current.setSeen(isSeen);
    this.notify();
  }

  /** Another room takes the place of this one. */
  openNextRoom(): Promise<unknown> {
    const { nextRoomId } = this.detail;
    this.logAction("自动跳转下一直播间", { targetRoomId: nextRoomId });
    return openLiveRoom({ liveId: nextRoomId });
  }

  /** The user picks another room. */
  async openRelatedRoom({ liveId, expertId }: Pick<LiveInfoModel, "liveId" | "expertId">): Promise<void> {
    if (liveId < 1 || liveId === this.roomId) return;
    this.logAction("相关直播托管跳转", { targetRoomId: liveId, targetExpertId: expertId });
    await openLiveRoom({ liveId, expertId });
  }

  async toggleFollowExpert(follows: boolean): Promise<void> {
    this.logAction(follows ? "点击关注专家" : "点击取消关注专家");
    const isDone = await ExpertFollows.set(this.detail.expertId, follows);
    if (isDone === undefined) return;
    const what = follows ? "关注" : "取消关注";
    if (isDone) showToastMessage(`${what}成功`);
    else showUnlessTold(`${what}失败，请稍后再试`);
    await this.expert.load();
  }

  /** Sells the access to a paid room. */
  async confirmRoomPurchase(): Promise<void> {
    this.logAction("点击购买直播间");
    if (await this.purchase.unlock()) this.logAction("购买直播间支付成功");
  }

  /** What the user does here, for whoever reads the log. */
  logAction(action: string, data: Record<string, unknown> = {}): void {
    this.room.logAction(action, data);
  }

  /**
   * Asks what the chat is to this user, and for what was written unheard. Everybody there is told that he has come in, so
   * who `isIn` already doesn't ask for that again.
   */
  private async join(isIn = false): Promise<void> {
    const replies = await this.joining.run(() =>
      Promise.all([LiveApi.fetchChatInfo(this.roomId), isIn || this.messages.lines.load()]),
    );
    if (!replies) return;
    const [info] = replies;
    if (info.success) this.takeChatInfo(info.data);
    const isLost = isForLater(info) || this.messages.lines.state === "failure";
    if (!isLost) this.lostJoins = 0;
    else {
      const joinAgain = () => this.join(this.messages.lines.isCurrent);
      this.retry.hold(this.after(pauseAfter(this.lostJoins++), joinAgain));
    }
  }

  /** What may have changed unheard, beside the chat. */
  private loadAnew(): void {
    this.returns.emit();
    void this.messages.mentioned.load();
    void this.expert.load();
    void this.announced.load();
  }

  /** From another page, on which the room's chat was heard as well. */
  private comeBack(): void {
    this.loadAnew();
    void this.join(this.messages.lines.isCurrent);
  }

  /** What the server said before went by unheard, maybe also the end of the room. */
  private async catchUp(): Promise<void> {
    this.loadAnew();
    await this.join();
    if (!this.isClosed) this.room.keepUp();
  }

  private takeChatInfo(info: ChatInfoModel): void {
    this.chatInfo = info;
    this.isMuted = info.userType === mayOnlyRead;
    if (info.userType === thrownOut) this.room.block("您已被拉黑");
    if (!this.hasNotices) for (const line of noticesOf(info, this.detail)) this.messages.add(line);
    this.hasNotices = true;
    this.notify();
  }

  private followRoom(): void {
    this.notify();
    if (this.room.phase !== "left" || this.hasLeft) return;
    this.hasLeft = true;
    const { reason, isSudden } = this.room.refusal;
    showToastMessage(reason);
    const isOwn = (args: unknown) => (args as { liveId?: number }).liveId === this.roomId;
    const page = AppRouter.stack.routes.find(
      ({ name, arguments: args }) => isLiveRoomPath(name) && isOwn(args),
    );
    const wasSeen = page !== undefined && page === AppRouter.stack.topPage;
    page?.close();
    // There are other rooms. Whoever does something else by now isn't disturbed.
    if (isSudden && wasSeen) void openLiveChannel();
  }

  /** Only who is refused has to go: a request that gets lost says nothing. */
  private async joinChat(): Promise<ApiResponse<RoomMessage[]>> {
    const reply = await LiveApi.joinChat(this.roomId);
    if (!reply.success && !isForLater(reply) && reply.code !== expiredLoginCode) this.room.block(reply.tip);
    return reply;
  }

  private hear(message: RoomMessage): void {
    if (isControl(message)) this.obey(message);
    else {
      if (message.type === SeverChatMessageType.atUser && isUser(message.toUserId))
        this.messages.addMention(message);
      this.messages.add(message);
    }
  }

  private obey(order: RoomMessage): void {
    const { ban, cancelBan, normal, gift } = SeverChatMessageType;
    if (order.type === normal && order.id > 0) this.messages.removeById(order.id);
    if (order.type === gift) this.messages.add(order);
    if ((order.type !== ban && order.type !== cancelBan) || !isUser(order.userId)) return;
    this.isMuted = order.type === ban;
    this.notify();
  }

  private async fetchHost() {
    const reply = await fetchExpertProfile(this.detail.expertId);
    if (reply.data) this.room.fansCnt = reply.data.fansCnt;
    return reply;
  }

  private async fetchMentions() {
    return ApiResponse.map(await LiveApi.fetchMentions(this.roomId), (mentions) => [...mentions].reverse());
  }

  private async fetchMatch() {
    const { matchId } = this.detail;
    return matchId < 1 ? ApiResponse.of(null) : fetchMatchHead(this.sport, matchId);
  }
}
