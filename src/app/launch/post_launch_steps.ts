import { startConsentServices } from "./consent_services.ts";

/** What the app does by itself once the main page is in sight, in the order in which the user may notice it. */
export async function runPostLaunchSteps(): Promise<void> {
  startConsentServices();
}
