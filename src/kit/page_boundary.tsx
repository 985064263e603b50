import { Component, memo, type ReactNode, Suspense } from "react";

export interface PageStates {
  /** Shown while a page's code is on its way. */
  loading: ReactNode;
  /** Shown in place of a page whose code didn't come, or which broke. */
  renderFailure: (retry: () => void) => ReactNode;
}

/** A page that breaks takes no other with it. */
export class PageBoundary extends Component<PageStates & { render: () => ReactNode }> {
  override state = { isBroken: false };

  static getDerivedStateFromError = () => ({ isBroken: true });

  private readonly retry = () => this.setState({ isBroken: false });

  override render() {
    if (this.state.isBroken) return this.props.renderFailure(this.retry);
    return (
      <Suspense fallback={this.props.loading}>
        <Content render={this.props.render} />
      </Suspense>
    );
  }
}

/** Below the boundary, since arguments that the page can't read break it as well. Drawn once, however often the stack is. */
const Content = memo(({ render }: { render: () => ReactNode }) => render());
