import { useBackGuard } from "../../kit/use_back_guard.ts";

/** Keeps the user from leaving a sheet during an order: how it ends would reach nobody. */
export const useStayOpenWhile = (isBusy: boolean): void => useBackGuard(() => !isBusy);
