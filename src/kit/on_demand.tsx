import {
  type ComponentType,
  type LazyExoticComponent,
  lazy,
  type ReactNode,
  useEffect,
  useState,
} from "react";
import { inTime, renewAtSecondFailure } from "./late_files.ts";

/**
 * A page, a tab or a section whose code comes when it is first drawn, or before that through `prepare`. Whoever waits for
 * it is told when it doesn't come, so it stands in a `PageBoundary`: `render={() => view.render(props)}`.
 */
export interface ViewOnDemand<Props> {
  render(props: Props): ReactNode;
  /** For what the user will most likely open next: it then stands there at once. Done when it has come, or failed. */
  prepare(): Promise<void>;
}

interface Module<Props> {
  default: ComponentType<Props>;
}

/** What a view breaks with. When its code didn't come, `load` asks for it again. */
export interface ViewFailure {
  load?(): Promise<unknown>;
}

let viewCount = 0;

export function onDemand<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): ViewOnDemand<Props> {
  const key = `on_demand_${++viewCount}`;
  let ready: Module<Props> | undefined;
  let View: LazyExoticComponent<ComponentType<Props>>;
  const fetch = async () => {
    ready = { default: await inTime(load()) };
    return ready;
  };
  const onFailure = renewAtSecondFailure();
  const renew = () => {
    View = lazy(() => {
      if (ready) return atOnce(ready);
      return fetch().catch((error) => {
        onFailure();
        renew(); // what failed once would fail for ever
        throw Object.assign(error, { load: fetch } satisfies ViewFailure);
      });
    });
  };
  renew();
  return {
    render: (props) => <View key={key} {...props} />,
    prepare: async () => {
      if (!ready) await fetch().catch(() => {}); // it is tried again when the view is drawn
    },
  };
}

/** After a real promise React would show the loading view for a third of a second, however fast it was kept. */
const atOnce = <T,>(value: T) =>
  // biome-ignore lint/suspicious/noThenProperty: React asks for something that can be waited for
  ({ then: (take: (value: T) => void) => take(value) }) as Promise<T>;

interface Part<Props> {
  load(): Promise<ComponentType<Props>>;
  View?: ComponentType<Props>;
}

/**
 * A part that its page can do without: it comes after it, and if its code doesn't come, it stays away until the page is
 * drawn anew. `place` holds its room meanwhile.
 */
export function partOnDemand<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  const part: Part<Props> = { load };
  return (props: Props & { place?: ReactNode }) => <LatePart part={part} props={props} />;
}

function LatePart<Props extends object>({
  part,
  props,
}: {
  part: Part<Props>;
  props: Props & { place?: ReactNode };
}) {
  const [isMissing, setMissing] = useState<boolean>();
  // biome-ignore lint/correctness/useExhaustiveDependencies: the props are new whenever the page is drawn, and only then
  useEffect(() => {
    if (part.View) return;
    part.load().then(
      (View) => {
        part.View = View;
        setMissing(false);
      },
      () => setMissing(true),
    );
  }, [part, props]);
  if (part.View) return <part.View {...props} />;
  return isMissing ? null : props.place;
}
