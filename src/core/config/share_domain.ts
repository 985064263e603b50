import { text } from "../json/schema.ts";
import { AppNetwork } from "../net/api_client.ts";
import { StorageService } from "../storage/storage_service.ts";

const withoutTrailingSlashes = (domain: string) => domain.trim().replace(/\/+$/, "");

/** The domains under which shared links are opened, one for each scene. */
export class ShareDomains {
  private readonly domains = new Map<string, string>();
  private readonly queued = new Set<string>();
  private isRefreshing = false;

  of(sceneId = ""): string {
    return this.domains.get(sceneId) ?? "";
  }

  /** Takes the stored domain at once and then the server's. While another refresh runs, it waits or is left out. */
  async refresh(sceneId = "", queueIfBusy = false): Promise<void> {
    if (this.isRefreshing) {
      if (queueIfBusy) this.queued.add(sceneId);
      return;
    }
    this.isRefreshing = true;
    try {
      await this.load(sceneId);
    } catch (error) {
      console.log(`刷新分享域名失败：${error}`);
    }
    this.isRefreshing = false;
    const [next] = this.queued;
    if (next === undefined) return;
    this.queued.delete(next);
    await this.refresh(next);
  }

  private async load(sceneId: string): Promise<void> {
    const key = sceneId === "" ? "shareDomain" : `shareDomain_${sceneId}`;
    this.keep(sceneId, StorageService.getString(key));
    const reply = await AppNetwork.post("/plan/app-expert-do/domainGet", {
      data: { id: sceneId },
      model: text,
      encrypted: false,
      showToast: false,
    });
    if (reply.success && this.keep(sceneId, reply.data ?? ""))
      await StorageService.setString(key, this.of(sceneId));
  }

  /** False for a domain that is empty. */
  private keep(sceneId: string, domain: string): boolean {
    const kept = withoutTrailingSlashes(domain);
    if (kept !== "") this.domains.set(sceneId, kept);
    return kept !== "";
  }
}
