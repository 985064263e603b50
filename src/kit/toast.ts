import { Emitter } from "./emitter.ts";

export interface Toast {
  text: string;
  /** In bold above the text. */
  title?: string;
  position: "top" | "centre" | "bottom";
}

const shownMs = 2_000;
const titledMs = 3_000;
const flagMs = 1_000;

/** The one short text over everything; a new one takes the place of the old. */
class ToastService {
  readonly changes = new Emitter();
  current: Toast | null = null;
  /** On for a second after a toast came up, so that others don't put a second one over it. */
  isShowing = false;

  private hiding: ReturnType<typeof setTimeout> | undefined;
  private flag: ReturnType<typeof setTimeout> | undefined;

  show(text: string, position: Toast["position"] = "centre", title?: string, forMs = shownMs): void {
    if (text === "") return;
    clearTimeout(this.hiding);
    clearTimeout(this.flag);
    this.isShowing = true;
    this.flag = setTimeout(() => {
      this.isShowing = false;
    }, flagMs);
    this.hiding = setTimeout(() => this.set(null), forMs);
    this.set({ text, title, position });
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
