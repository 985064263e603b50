import { StorageService } from "../storage/storage_service.ts";
import { type AddressName, Settings } from "./settings.ts";

export type AppEnv = "prod" | "test";

const envNames: Record<string, AppEnv> = { prod: "prod", production: "prod", test: "test", dev: "test" };

/** Where a developer's own choices are stored: they count from the next `load` on. */
export const environmentKeys = {
  env: "app_env_override",
  baseUrl: "custom_base_url",
  socketUrl: "custom_socket_url",
  webBase: "custom_web_base",
  newWebBase: "custom_new_web_base",
} as const;

/** Which backend the app talks to. */
class Environment {
  env: AppEnv = "prod";
  baseUrl = "";
  socketUrl = "";
  webBase = "";
  newWebBase = "";

  async load(): Promise<void> {
    await StorageService.open();
    this.env = envNames[StorageService.getString(environmentKeys.env).toLowerCase()] ?? "prod";
    this.baseUrl = StorageService.getString(environmentKeys.baseUrl) || this.lookup("BASE_URL");
    this.socketUrl = StorageService.getString(environmentKeys.socketUrl) || this.lookup("SOCKET_URL");
    this.webBase = StorageService.getString(environmentKeys.webBase) || this.lookup("WEB_BASE");
    this.newWebBase = StorageService.getString(environmentKeys.newWebBase) || this.lookup("NEWWEB_BASE");
  }

  /** An address as the settings of this environment name it. */
  lookup(name: AddressName): string {
    return Settings.addresses[this.env][name];
  }
}

export const EnvConfig = new Environment();
