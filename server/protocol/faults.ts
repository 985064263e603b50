const kinds = ["status", "refuse", "delay", "repeat", "garble", "cut"] as const;

/** A fault of the next replies, as a test or a developer orders it. */
export interface Fault {
  /** The path whose replies fail; "/match/" means all below it; without a path every reply fails. */
  path?: string;
  kind: (typeof kinds)[number];
  /** How many replies fail, 1 unless said otherwise. */
  times?: number;
  delayMs?: number;
  /** Of the kind "status". */
  status?: number;
  /** Of the kind "refuse". */
  code?: number;
  tip?: string;
}

const frameKinds = ["lose", "delay", "double"] as const;

/** A fault of the next frames that the backend sends to somebody, heartbeats left out. */
export interface FrameFault {
  kind: (typeof frameKinds)[number];
  /** The frames' own type; without it any frame is meant. */
  type?: number;
  /** How many frames, 1 unless said otherwise. */
  times?: number;
  /** Of the kind "delay": those behind it overtake it. */
  delayMs?: number;
}

export class Faults {
  readonly backend = new Outage();
  readonly socket = new Outage();
  private planned: Fault[] = [];
  private plannedForFrames: FrameFault[] = [];

  plan(fault: Fault): void {
    if (!kinds.includes(fault.kind)) throw new Error(`"kind" is one of ${kinds.join(", ")}`);
    this.planned.push(fault);
  }

  planForFrames(fault: FrameFault): void {
    if (!frameKinds.includes(fault.kind)) throw new Error(`"kind" is one of ${frameKinds.join(", ")}`);
    this.plannedForFrames.push(fault);
  }

  clear(): void {
    this.planned = [];
    this.plannedForFrames = [];
    this.backend.set({ down: false });
    this.socket.set({ down: false });
  }

  /** The fault that the next reply of this path has to show. */
  take(path: string): Fault | undefined {
    return takeFrom(this.planned, (fault) => concerns(fault, path));
  }

  takeForFrame(frameType: unknown): FrameFault | undefined {
    return takeFrom(this.plannedForFrames, ({ type }) => type === undefined || type === frameType);
  }
}

function takeFrom<F extends { times?: number }>(planned: F[], isMeant: (fault: F) => boolean): F | undefined {
  const fault = planned.find(isMeant);
  if (!fault) return undefined;
  fault.times = (fault.times ?? 1) - 1;
  if (fault.times <= 0) planned.splice(planned.indexOf(fault), 1);
  return fault;
}

function concerns({ path }: Fault, called: string): boolean {
  return path === undefined || path === called || (path.endsWith("/") && called.startsWith(path));
}

export interface OutageOrder {
  down: boolean;
  /** Without it the outage lasts until an order ends it. */
  forMs?: number;
}

class Outage {
  private end = 0;

  get lasts(): boolean {
    return Date.now() < this.end;
  }

  set({ down, forMs = Number.POSITIVE_INFINITY }: OutageOrder): void {
    this.end = down ? Date.now() + forMs : 0;
  }
}
