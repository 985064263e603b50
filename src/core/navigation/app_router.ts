import { PageStack } from "../../kit/page_stack.ts";

export interface PushOptions {
  /** The query part of the path. */
  parameters?: Record<string, string>;
  /** For the live room's own opener, which pushes its page at the end. */
  skipLive?: boolean;
}

/** The one way to open a page. */
class Router {
  readonly stack = new PageStack();

  /** The page on top; dialogs don't count. */
  get currentRoute(): string {
    return this.stack.topPage?.name ?? "";
  }

  isCurrentPath(path: string): boolean {
    return this.currentRoute.split("?")[0] === path;
  }

  /** Opens `path`, a page's path or a web address, and gives what the page answered when it closed. */
  async push(_path: string, _args?: unknown, _options: PushOptions = {}): Promise<unknown> {
    return undefined;
  }

  /** Opens what a server text names: a JSON record with path and arguments, a bare path or a web address. */
  async pushJson(_text: string, _options: PushOptions & { requireLogin?: boolean } = {}): Promise<unknown> {
    return undefined;
  }
}

export const AppRouter = new Router();
