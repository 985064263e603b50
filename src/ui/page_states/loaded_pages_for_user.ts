import { LoadedPages } from "./loaded_pages.ts";
import { UserListeners } from "./user_listeners.ts";

/** `LoadedPages`, for what belongs to the user or looks otherwise for each. */
export class LoadedPagesForUser<T> extends LoadedPages<T> {
  private readonly listeners = new UserListeners();

  override load(): Promise<void> {
    this.listeners.startFor(this);
    return super.load();
  }

  override reload(): Promise<void> {
    this.listeners.startFor(this);
    return super.reload();
  }

  override dispose(): void {
    this.listeners.dispose();
    super.dispose();
  }
}
