import { Component, type ReactNode, Suspense } from "react";

export interface PageStates {
  /** Shown while a page's code is on its way. */
  loading: ReactNode;
  /** Shown in place of a page whose code didn't come, or which broke. */
  renderFailure: (retry: () => void) => ReactNode;
}

/** A page that breaks takes no other with it. */
export class PageBoundary extends Component<PageStates & { render: () => ReactNode }> {
  override state = this.begin();

  static getDerivedStateFromError = () => ({ isBroken: true });

  private readonly retry = () => this.setState(this.begin());

  /** Arguments that the page can't read break it before it is drawn, where no boundary catches anything. */
  private begin(): { content: ReactNode; isBroken: boolean } {
    try {
      return { content: this.props.render(), isBroken: false };
    } catch (error) {
      console.error("A page could not be opened", error);
      return { content: null, isBroken: true };
    }
  }

  override render() {
    if (this.state.isBroken) return this.props.renderFailure(this.retry);
    return <Suspense fallback={this.props.loading}>{this.state.content}</Suspense>;
  }
}
