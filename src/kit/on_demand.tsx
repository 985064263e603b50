import { type ComponentType, type LazyExoticComponent, lazy, type ReactNode } from "react";
import { handIn } from "./hand_in.ts";

/**
 * A view whose code comes when it is first drawn, or before that through `prepare`. A new release takes the files of
 * the last one with it: when trying again doesn't help, the app is loaded anew.
 */
export interface ViewOnDemand<Props> {
  (props: Props): ReactNode;
  /** For what the user will most likely open next: it then stands there at once. Done when it has come, or failed. */
  prepare(): Promise<void>;
}

/** Starts the whole app again, with the files of its newest release. */
export const renewApp = handIn("renewApp", async () => {});

interface Module<Props> {
  default: ComponentType<Props>;
}

export function onDemand<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): ViewOnDemand<Props> {
  let ready: Module<Props> | undefined;
  let View: LazyExoticComponent<ComponentType<Props>>;
  const fetch = async () => {
    ready = { default: await load() };
    return ready;
  };
  let hasFailed = false;
  const renew = () => {
    View = lazy(() => {
      if (ready) return atOnce(ready);
      const arriving = fetch();
      arriving.catch(() => {
        if (hasFailed) void renewApp();
        hasFailed = true;
        renew(); // what failed once would fail for ever
      });
      return arriving;
    });
  };
  renew();
  const prepare = async () => {
    if (!ready) await fetch().catch(() => {}); // it is tried again when the view is drawn
  };
  return Object.assign((props: Props) => <View {...props} />, { prepare });
}

/** After a real promise React would show the loading view for a third of a second, however fast it was kept. */
const atOnce = <T,>(value: T) =>
  // biome-ignore lint/suspicious/noThenProperty: React asks for something that can be waited for
  ({ then: (take: (value: T) => void) => take(value) }) as Promise<T>;
