import { Component, type ReactNode, Suspense } from "react";

export interface PageStates {
  /** Shown while a page's code is on its way. */
  loading: ReactNode;
  /** Shown in place of a page whose code didn't come, or which broke. */
  renderFailure: (retry: () => void) => ReactNode;
}

/** A page that breaks takes no other with it. */
export class PageBoundary extends Component<PageStates & { render: () => ReactNode }> {
  override state = { content: this.props.render(), isBroken: false };

  static getDerivedStateFromError = () => ({ isBroken: true });

  private readonly retry = () => this.setState({ content: this.props.render(), isBroken: false });

  override render() {
    if (this.state.isBroken) return this.props.renderFailure(this.retry);
    return <Suspense fallback={this.props.loading}>{this.state.content}</Suspense>;
  }
}
