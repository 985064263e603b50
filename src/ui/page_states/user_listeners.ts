import { Session } from "../../core/session.ts";
import { DisposableStore } from "../../kit/disposable.ts";

interface OfUser {
  forget(): void;
  reload(): Promise<void>;
}

/**
 * What one user has isn't for the next: it is forgotten when he leaves, and so is a reply that is late. Who has just
 * signed in stays where he was, while it comes anew. Pages `forMembers` close when he leaves, and can do without.
 */
export class UserListeners extends DisposableStore {
  private hasStarted = false;

  /** From the first load on: what nobody has asked for isn't loaded for the next user either. */
  startFor(loaded: OfUser): void {
    if (this.hasStarted) return;
    this.hasStarted = true;
    this.add(Session.whenUserLeaves(() => loaded.forget()));
    this.add(Session.changes.on(() => loaded.reload()));
  }
}
