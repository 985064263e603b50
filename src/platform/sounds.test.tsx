import { fireEvent } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { playSound, wakeSoundsByTaps } from "./sounds.ts";

/** The sound of an iPhone, which only a tap can wake, unless it has been put to sleep after that. */
class PhoneSound {
  static newest: PhoneSound;
  static isTap = false;
  state = "locked";
  heard = 0;
  private readonly waiting = new Set<object>();

  constructor() {
    PhoneSound.newest = this;
  }

  async resume() {
    if (!PhoneSound.isTap && this.state !== "suspended") throw new Error("Nobody touches the page");
    this.state = "running";
    // What was started while it slept and not stopped since is heard now, so a sound left waiting
    // would raise the count.
    this.heard += this.waiting.size;
  }

  async suspend() {
    if (this.state === "running") this.state = "suspended";
  }

  async decodeAudioData() {
    return { duration: 1 };
  }

  createBufferSource() {
    const sound = {
      connect: () => {},
      start: () => (this.state === "running" ? this.heard++ : this.waiting.add(sound)),
      stop: () => this.waiting.delete(sound),
    };
    return sound;
  }
}

test("a tap lets sounds be heard, also after a call and in the next room, and none comes late", async () => {
  vi.useFakeTimers();
  vi.stubGlobal("AudioContext", PhoneSound);
  const waking = wakeSoundsByTaps();
  const tap = () => {
    // `resume` reads the flag before its first await, within the dispatch, so it can fall again
    // right after.
    PhoneSound.isTap = true;
    fireEvent.touchEnd(document.body);
    PhoneSound.isTap = false;
  };
  const heardOfOneMore = async () => {
    await playSound(new Blob());
    // Outlasts the 1,000 ms of the sound and the 300 ms of grace, after which `playSound` stops
    // it.
    await vi.advanceTimersByTimeAsync(2_000);
    return PhoneSound.newest.heard;
  };
  expect(await heardOfOneMore()).toBe(0);
  tap();
  expect(await heardOfOneMore()).toBe(1);
  PhoneSound.newest.state = "interrupted";
  expect(await heardOfOneMore()).toBe(1);
  tap();
  expect(await heardOfOneMore()).toBe(2);
  waking.dispose();
  expect(PhoneSound.newest.state).toBe("suspended");
  expect(await heardOfOneMore()).toBe(3);
});
