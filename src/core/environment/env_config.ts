import { StorageService } from "../storage/storage_service.ts";
import { type AddressName, Settings } from "./settings.ts";

export type AppEnv = "prod" | "test";

const envNames: Record<string, AppEnv> = { prod: "prod", production: "prod", test: "test", dev: "test" };

/** Which backend the app talks to. A developer's stored choices count from the next `load` on. */
class Environment {
  env: AppEnv = "prod";
  baseUrl = "";
  socketUrl = "";
  webBase = "";
  newWebBase = "";

  async load(): Promise<void> {
    await StorageService.open();
    this.env = envNames[StorageService.getString("app_env_override").toLowerCase()] ?? "prod";
    this.baseUrl = StorageService.getString("custom_base_url") || this.lookup("BASE_URL");
    this.socketUrl = StorageService.getString("custom_socket_url") || this.lookup("SOCKET_URL");
    this.webBase = StorageService.getString("custom_web_base") || this.lookup("WEB_BASE");
    this.newWebBase = StorageService.getString("custom_new_web_base") || this.lookup("NEWWEB_BASE");
  }

  /** An address as the settings of this environment name it. */
  lookup(name: AddressName): string {
    return Settings.addresses[this.env][name];
  }
}

export const EnvConfig = new Environment();
