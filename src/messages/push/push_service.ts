/*
 * Receives pushes while the app runs and decides how the user learns of them. Those from the
 * platform and those from the socket meet in PushMessages and reach handlePayload, which hands the
 * start of a booked room to LiveAppointmentReminder and shows anything else as a notice that can
 * be tapped. At its start the service also gives the phone a lasting id and sends it along with
 * requests.
 */
import { ResourceApi } from "../../core/config/resource_api.ts";
import { jsonMap } from "../../core/json/schema.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { readJump } from "../../core/navigation/json_jump.ts";
import { isOnTop } from "../../core/navigation/page_opener.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Container } from "../../kit/container.ts";
import { Service } from "../../kit/service.ts";
import { PushMessages } from "../../platform/push_messages.ts";
import { randomUuid } from "../../platform/random_uuid.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { SocketEventType } from "../../socket/socket_types.ts";
import { InAppNoticeOverlay } from "../notices/in_app_notice_overlay.tsx";
import { LiveAppointmentReminder } from "./live_appointment_reminder.ts";
import { liveStartIn, type PushPayload, readPushPayload } from "./push_payload.ts";

const pushIdKey = "pushId";

/** Takes what is pushed to this phone. */
export class PushService extends Service {
  /** By which the server knows the phone. */
  pushId = "";

  override onInit(): void {
    // Both listeners are registered before PushMessages starts, so a push that is delivered at
    // once already finds them.
    this.own(PushMessages.received.on((push) => this.handlePayload(push)));
    this.own(AppSocketClient.on(SocketEventType.push, jsonMap, (push) => PushMessages.deliver(push)));
    void PushMessages.start();
    void this.savePushId();
  }

  /** Something came while the user sees the app. */
  handlePayload(push: unknown): void {
    const payload = readPushPayload(push);
    const liveStart = liveStartIn(payload.extras);
    // An announcement without an expert or a numeric room id isn't a live start and appears as an
    // ordinary notice.
    if (liveStart) void Container.find(LiveAppointmentReminder).enqueue(liveStart);
    else this.showPushNotice(payload);
  }

  /**
   * Trace id, title and summary form the notice's id, as in "push_5_t_s". Without a trace id the
   * current time takes its place, so the same push coming again later gets a different id.
   */
  private showPushNotice({ traceId, title, summary, extras }: PushPayload): void {
    Container.find(InAppNoticeOverlay).addMessage({
      id: `push_${traceId || Date.now()}_${title}_${summary}`,
      title,
      content: summary,
      onTap: () => {
        // Evaluated at the tap, so what counts is the page open then, not the one open when the
        // push came.
        const jump = readJump(extras);
        if (!jump || isOnTop(jump.path, jump.args)) return;
        PageTrailService.recordPage(PageType.push);
        void AppRouter.push(jump.path, jump.args);
      },
    });
  }

  private async savePushId(): Promise<void> {
    // Reuses the stored id, so it stays the same from one start to the next; an empty one is
    // replaced by a new one.
    this.pushId = StorageService.getString(pushIdKey) || randomUuid();
    // Has to precede the request at the end, which is to carry this header.
    AppNetwork.setHeader("pushId", this.pushId);
    await StorageService.setString(pushIdKey, this.pushId);
    void ResourceApi.fetchList("app_login"); // the server learns of the phone
  }
}
