import { Emitter } from "./emitter.ts";

export interface Toast {
  text: string;
  /** In bold above the text. */
  title?: string;
  position: "top" | "centre" | "bottom";
}

const shownMs = 2_000;
const titledMs = 3_000;

/** The one short text over everything; a new one takes the place of the old. */
class ToastService {
  readonly changes = new Emitter();
  current: Toast | null = null;
  /** The one that says why something has failed, in the server's own words. */
  private reason: Toast | null = null;
  private hiding: ReturnType<typeof setTimeout> | undefined;

  /** The user reads it at this moment: what only says that something has failed doesn't take its place. */
  get isReasonShown(): boolean {
    return this.reason !== null && this.reason === this.current;
  }

  show(text: string, position: Toast["position"] = "centre", title?: string, forMs = shownMs): void {
    if (text === "") return;
    clearTimeout(this.hiding);
    this.hiding = setTimeout(() => this.hide(), forMs);
    this.set({ text, title, position });
  }

  hide(): void {
    clearTimeout(this.hiding);
    this.set(null);
  }

  showReason(text: string): void {
    this.show(text);
    this.reason = this.current;
  }

  private set(toast: Toast | null): void {
    this.current = toast;
    this.changes.emit();
  }
}

export const Toasts = new ToastService();

/** For what happened beside the page that the user looks at. */
export const showTopSnackbar = (title: string, message: string, forMs = titledMs): void =>
  Toasts.show(message, "top", title, forMs);

export const showToastMessage = (text: string, position?: Toast["position"]): void =>
  Toasts.show(text, position);

/** That something has failed, where no reply is at hand for `showFailure`: the request may have told the user why. */
export function showUnlessTold(text: string, position?: Toast["position"]): void {
  if (!Toasts.isReasonShown) showToastMessage(text, position);
}
