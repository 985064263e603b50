import { reportActivation } from "../../core/net/activation_report.ts";

/** Starts what may only work once the user has agreed to the privacy policy. */
export function startConsentServices(): void {
  void reportActivation();
}
