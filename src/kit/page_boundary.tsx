import { Component, isValidElement, type ReactNode, Suspense } from "react";
import type { ViewFailure } from "./on_demand.tsx";

export interface PageStates {
  /** Shown while a page's code is on its way. */
  loading: ReactNode;
  /** Shown in place of a page whose code didn't come, or which broke. */
  renderFailure: (retry: () => void, failure?: ViewFailure) => ReactNode;
}

type Props = Record<string, unknown>;

interface Drawn {
  render: () => ReactNode;
  content: ReactNode;
  isBroken: boolean;
  failure?: ViewFailure;
}

/** A page that breaks takes no other with it. */
export class PageBoundary extends Component<PageStates & { render: () => ReactNode }, Drawn> {
  override state = draw(this.props.render);

  static getDerivedStateFromError = (failure: ViewFailure) => ({ isBroken: true, failure });

  /**
   * What is drawn anew with the same view stays, broken or not; another takes its place. Most who use this hand in a new
   * `render` whenever they are redrawn: the page would be redrawn with them, and a broken one begin anew each time.
   */
  static getDerivedStateFromProps(
    { render }: { render: () => ReactNode },
    shown: Drawn,
  ): Partial<Drawn> | null {
    if (render === shown.render) return null;
    const next = draw(render);
    return isSameView(next.content, shown.content) ? { render } : next;
  }

  private readonly retry = () => this.setState(({ render }) => draw(render));

  override render() {
    if (this.state.isBroken) return this.props.renderFailure(this.retry, this.state.failure);
    return <Suspense fallback={this.props.loading}>{this.state.content}</Suspense>;
  }
}

/** Arguments that the page can't read break it before it is drawn, where no boundary catches anything. */
function draw(render: () => ReactNode): Drawn {
  try {
    return { render, content: render(), isBroken: false };
  } catch (error) {
    console.error("A page could not be opened", error);
    return { render, content: null, isBroken: true };
  }
}

/** The key of a view on demand stays, while its type changes when its code hasn't come. */
function isSameView(one: ReactNode, other: ReactNode): boolean {
  if (!isValidElement<Props>(one) || !isValidElement<Props>(other)) return one === other;
  return (
    one.key === other.key && (one.key !== null || one.type === other.type) && hasSame(one.props, other.props)
  );
}

const hasSame = (one: Props, other: Props) =>
  Object.keys(one).length === Object.keys(other).length &&
  Object.entries(one).every(([name, value]) => other[name] === value);
