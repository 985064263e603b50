import { type ComponentType, type LazyExoticComponent, lazy, type ReactNode } from "react";
import { loadAppAnew } from "../platform/load_app_anew.ts";

/**
 * A view whose code comes when it is first drawn. A new release takes the files of the last one with it: when trying
 * again doesn't help, the app is loaded anew.
 */
export function onDemand<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): (props: Props) => ReactNode {
  let View: LazyExoticComponent<ComponentType<Props>>;
  let hasFailed = false;
  const prepare = () => {
    View = lazy(async () => {
      try {
        return { default: await load() };
      } catch (error) {
        if (hasFailed) void loadAppAnew();
        hasFailed = true;
        prepare(); // what failed once would fail for ever
        throw error;
      }
    });
  };
  prepare();
  return (props) => <View {...props} />;
}
