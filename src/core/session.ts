import { type Disposable, disposable } from "../kit/disposable.ts";
import { Emitter } from "../kit/emitter.ts";
import { handIn } from "../kit/hand_in.ts";

/**
 * Who is signed in, as far as the floors below the account need to know. The user service keeps it up to date.
 */
class CurrentSession {
  token = "";
  userId = "";
  /** Opens the login page and gives its answer. */
  readonly askForLogin = handIn("the login page", async () => false);
  /** What the app asks a newcomer after the login that has just ended: what he has signed in for comes after it. */
  newcomerStep: Promise<unknown> | undefined;
  /** `AppRouter.markPlace`, for floors below the router. */
  readonly markPlace = handIn("the user's place", (): (() => boolean) => () => true);
  /** Before the user leaves: what is sent now still goes in his name. */
  readonly leaving = new Emitter();
  /** After every login, logout and change of account. */
  readonly changes = new Emitter();

  /** The last one that the backend took for expired. */
  private refusedToken = "";
  private isWhereHeWasRefused = () => true;
  private readonly clearers = new Set<() => unknown>();

  get isSignedIn(): boolean {
    return this.token !== "";
  }

  /** The user is still shown as signed in, but has to sign in again before anything can be done. */
  get hasExpired(): boolean {
    return this.isSignedIn && this.token === this.refusedToken;
  }

  /** For the network client: the backend has refused a call with this token. */
  noteRefused(token: string, isStillHere = () => true): void {
    this.refusedToken = token;
    this.isWhereHeWasRefused = isStillHere;
  }

  /** When something has failed: leads to the login if that is why, unless the user has gone on since he asked for it. */
  renewIfExpired(): void {
    if (this.hasExpired && this.isWhereHeWasRefused()) void this.askForLogin();
  }

  /** True when a user is signed in, if need be after the login page. */
  async ensureLoggedIn(): Promise<boolean> {
    return (this.isSignedIn && !this.hasExpired) || this.askForLogin();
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
