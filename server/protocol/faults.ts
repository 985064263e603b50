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

export class Faults {
  readonly backend = new Outage();
  readonly socket = new Outage();
  private planned: Fault[] = [];

  plan(fault: Fault): void {
    if (!kinds.includes(fault.kind)) throw new Error(`"kind" is one of ${kinds.join(", ")}`);
    this.planned.push(fault);
  }

  clear(): void {
    this.planned = [];
    this.backend.set({ down: false });
    this.socket.set({ down: false });
  }

  /** The fault that the next reply of this path has to show. */
  take(path: string): Fault | undefined {
    const fault = this.planned.find((candidate) => concerns(candidate, path));
    if (!fault) return undefined;
    fault.times = (fault.times ?? 1) - 1;
    if (fault.times <= 0) this.planned = this.planned.filter((other) => other !== fault);
    return fault;
  }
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
