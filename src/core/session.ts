import { type Disposable, disposable } from "../kit/disposable.ts";
import { Emitter } from "../kit/emitter.ts";

/**
 * Who is signed in, as far as the floors below the account need to know. The user service keeps it up to date.
 */
class CurrentSession {
  token = "";
  userId = "";
  /** After every login, logout and change of account. */
  readonly changes = new Emitter();

  private readonly clearers = new Set<() => unknown>();
  private login: () => Promise<boolean> = async () => false;

  get isSignedIn(): boolean {
    return this.token !== "";
  }

  /** True when a user is signed in, if need be after the login page. */
  ensureLoggedIn(): Promise<boolean> {
    return this.isSignedIn ? Promise.resolve(true) : this.login();
  }

  /** Handed down at start: opens the login page and gives its answer. */
  handInLogin(login: () => Promise<boolean>): void {
    this.login = login;
  }

  /** The one place where a service says how it forgets what belonged to the user. */
  whenUserLeaves(clear: () => unknown): Disposable {
    this.clearers.add(clear);
    return disposable(() => this.clearers.delete(clear));
  }

  /** For the user service: empties what belonged to the user, everywhere. */
  async forgetUser(): Promise<void> {
    this.token = "";
    this.userId = "";
    await Promise.allSettled([...this.clearers].map(async (clear) => clear()));
  }
}

export const Session = new CurrentSession();
