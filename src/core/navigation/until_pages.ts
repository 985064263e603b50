import { AppRouter } from "./app_router.ts";

/** Waits until the open pages are as `areRight` wants them. */
export async function untilPages(areRight: () => boolean): Promise<void> {
  while (!areRight())
    await new Promise<void>((resolve) => {
      const listening = AppRouter.stack.changes.on(() => {
        listening.dispose();
        resolve();
      });
    });
}
