import { reportActivation } from "../../core/net/activation_report.ts";
import { Container } from "../../kit/container.ts";
import { LogUploadService } from "../../media/log_upload/log_upload_service.ts";
import { PushService } from "../../messages/push/push_service.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { hasAgreed } from "./agreement.ts";

/** Starts what may only work once the user has agreed to the privacy policy. */
export function startConsentServices(): void {
  if (!hasAgreed()) return;
  AppSocketClient.uploadLogs.fill((command, trackMeta) =>
    LogUploadService.onRemoteTrigger(command, trackMeta),
  );
  Container.find(PushService);
  void AppSocketClient.connect();
  void reportActivation();
}
