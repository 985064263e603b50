/**
 * What the phone of somebody who knows the app has stored: the agreement, the guide and the question about notifications are behind him. For
 * `newContext` of Playwright.
 */
export function returningUser(appUrl: string) {
  const seen = { version: "1", readTime: "2025-01-01T00:00:00.000Z" };
  const preferences = {
    agree: true,
    guideLocalImgVersion: JSON.stringify(seen),
    androidPushPermissionPromptConsumed: true,
  };
  const localStorage = Object.entries(preferences).map(([key, value]) => ({
    name: `preference:${key}`,
    value: JSON.stringify(value),
  }));
  return { cookies: [], origins: [{ origin: new URL(appUrl).origin, localStorage }] };
}
