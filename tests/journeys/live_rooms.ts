import type { Page } from "playwright-core";
import { demo } from "./app.ts";

/** A live room of the demo backend. */
export interface Room {
  liveId: number;
  title: string;
  sportsId: number;
  matchId: number;
  expertId: string;
  expertName: string;
}

/** Has a host do something; without a "roomId" it is the first who is on air. */
export const host = (order: object) => demo<Room>("room", order);

/** A room that everybody may watch, with a picture that is wider than high. */
export const openFreeRoom = () => host({ status: 1, price: 0, mode: 1 });

/** Where something can be seen or heard to play; more than one place would be a fault. */
export const playing = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll("video")]
      .filter(({ paused, readyState, currentTime }) => !paused && readyState > 2 && currentTime > 0)
      .map((video) =>
        video.closest("section") ? "window" : video.closest<HTMLElement>("[data-route]")!.dataset.route,
      )
      .join(),
  );
