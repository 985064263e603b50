const heavyMs = 30;

/** Lets the phone be felt, where it can. */
export const heavyImpact = (): void => {
  globalThis.navigator?.vibrate?.(heavyMs);
};
