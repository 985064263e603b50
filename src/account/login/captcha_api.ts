import { EnvConfig } from "../../core/environment/env_config.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { randomUuid } from "../../platform/random_uuid.ts";

/** The backend draws the picture for the key that it is asked with. */
export function newCaptcha() {
  const key = randomUuid();
  return { key, imageUrl: `${EnvConfig.baseUrl}/resource/app-do/kaptcha?key=${key}` };
}

export const validateCaptcha = (code: string, key: string) =>
  AppNetwork.post("/resource/app-do/kaptchaValidate", { data: { key, code }, showToast: false });
