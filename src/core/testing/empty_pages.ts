import { AppRouter } from "../navigation/app_router.ts";

/** Opens the main page. It is empty, as is every other page that the test opens. */
export function startWithEmptyPages(): void {
  AppRouter.use({ findPage: () => ({ render: () => null, transitionMs: 0 }) });
  AppRouter.resetToMainPage();
}
