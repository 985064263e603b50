import { type ComponentType, type LazyExoticComponent, lazy, type ReactNode } from "react";

/** A view whose code comes when it is first drawn. */
export function onDemand<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): (props: Props) => ReactNode {
  let View: LazyExoticComponent<ComponentType<Props>>;
  const prepare = () => {
    View = lazy(async () => {
      try {
        return { default: await load() };
      } catch (error) {
        prepare(); // what failed once would fail for ever
        throw error;
      }
    });
  };
  prepare();
  return (props) => <View {...props} />;
}
