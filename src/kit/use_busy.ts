import { useState } from "react";

/**
 * For a button: whether what it started is still running. It is no transition of React's, which would hold back every
 * page that the action opens, such as the login, until the action has ended.
 */
export function useBusy(): [isBusy: boolean, run: (action: () => Promise<unknown>) => Promise<void>] {
  const [isBusy, setBusy] = useState(false);
  const run = async (action: () => Promise<unknown>) => {
    setBusy(true);
    try {
      await action();
    } finally {
      setBusy(false);
    }
  };
  return [isBusy, run];
}
