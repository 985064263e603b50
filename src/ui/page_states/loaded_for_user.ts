import type { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { DisposableStore } from "../../kit/disposable.ts";
import { Loaded } from "./loaded.ts";
import { LoadedPages } from "./loaded_pages.ts";

interface OfUser {
  forget(): void;
  reload(): Promise<void>;
}

/**
 * What one user has isn't for the next: it is forgotten when he leaves, and so is a reply that is late. Who has just
 * signed in stays where he was, while it comes anew.
 */
class UserListeners extends DisposableStore {
  private hasStarted = false;

  /** From the first load on: what nobody has asked for isn't loaded for the next user either. */
  startFor(loaded: OfUser): void {
    if (this.hasStarted) return;
    this.hasStarted = true;
    this.add(Session.whenUserLeaves(() => loaded.forget()));
    this.add(Session.changes.on(() => loaded.reload()));
  }
}

/** `Loaded`, for what belongs to the user or looks otherwise for each. */
export class LoadedForUser<T> extends Loaded<T> {
  private readonly listeners = new UserListeners();

  override load(asked?: Promise<ApiResponse<T>>): Promise<void> {
    this.listeners.startFor(this);
    return super.load(asked);
  }

  /** Also what was shown or changed here before anybody has asked for it. */
  protected override put(data: T): void {
    this.listeners.startFor(this);
    super.put(data);
  }

  override dispose(): void {
    this.listeners.dispose();
    super.dispose();
  }
}

/** The same for a list that comes page by page. */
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
