/*
 * Turns arrivals and orders in a room into one text at a time. `add` queues a text, and `showNext`
 * and `rest` then call each other through timers until the queue is empty; the next arrival starts
 * them again.
 */
import { Controller } from "../../kit/controller.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { joinLine } from "../waiting_line.ts";

const slideMs = 400;
const shownMs = 4_000;
/** While others wait. */
const shortlyShownMs = 1_000;
const pauseMs = 100;
const mostWaiting = 3;

interface EnterMessage {
  number: number;
  text: string;
  isLeaving: boolean;
}

/** Who has just come into a room or bought something there. */
export class EnterMessages extends Controller {
  /**
   * Null also means that no timer is running, which is how `add` knows it must start one.
   */
  current: EnterMessage | null = null;
  private waiting: string[] = [];
  /**
   * Tells two messages with the same text apart; the banner uses it as key.
   */
  private count = 0;

  constructor(private readonly live: LivePageController) {
    super();
  }

  override onInit(): void {
    this.own(
      this.live.messages.events.on((event) => {
        if (event.kind === "enterMsg" || event.kind === "order")
          this.add(event.message.userName + event.message.message);
      }),
    );
  }

  private add(text: string): void {
    this.waiting = joinLine(this.waiting, text, { most: mostWaiting, stays: () => false });
    if (!this.current) this.showNext();
  }

  private showNext(): void {
    const text = this.waiting.shift();
    this.show(text === undefined ? null : { number: ++this.count, text, isLeaving: false });
    if (this.current) this.after(slideMs, () => this.rest());
  }

  /**
   * The stay is settled when the slide in has ended. Somebody who arrives after that waits out the
   * full four seconds.
   */
  private rest(): void {
    this.after(this.waiting.length > 0 ? shortlyShownMs : shownMs, () => {
      this.show({ ...this.current!, isLeaving: true });
      this.after(slideMs + pauseMs, () => this.showNext());
    });
  }

  private show(message: EnterMessage | null): void {
    this.current = message;
    this.notify();
  }
}
