import { Emitter } from "../kit/emitter.ts";
import { useEmitter } from "../kit/use_emitter.ts";
import type { Infer, Schema } from "./json/schema.ts";
import { ReplyOrder } from "./reply_order.ts";
import { Session } from "./session.ts";

interface Mark {
  isSet: boolean;
  since: number;
}

/**
 * What the user has just marked or no longer marks: whom he follows, what he has booked or read. It is kept once, beside
 * all records that were loaded before, and whoever shows such a record asks here. A later reply knows better.
 */
export class UserMarks<Id extends string | number> {
  /** Told which the user has just changed himself; none when a reply knows better, or he leaves. */
  readonly changes = new Emitter<readonly Id[]>();
  private readonly marks = new Map<Id, Mark>();

  constructor() {
    Session.whenUserLeaves(() => {
      this.marks.clear();
      this.changes.emit([]);
    });
  }

  /** Whether it is marked now, if its record says `recorded`. */
  has(id: Id, recorded: boolean): boolean {
    return this.marks.get(id)?.isSet ?? recorded;
  }

  /** For when the backend has taken the user's change. */
  set(ids: readonly Id[], isSet: boolean): void {
    const since = ReplyOrder.next();
    for (const id of ids) this.marks.set(id, { isSet, since });
    this.changes.emit(ids);
  }

  /** A model whose records tell what is marked. */
  learnFrom<S extends Schema<unknown>>(model: S, tell: (record: Infer<S>) => [id: Id, isSet: boolean]): S {
    const fromJson = (json: unknown) => {
      const record = model.fromJson(json) as Infer<S>;
      if (this.marks.size > 0) this.learn(...tell(record));
      return record;
    };
    return { ...model, fromJson };
  }

  private learn(id: Id, isSet: boolean): void {
    const { question } = ReplyOrder;
    const mark = this.marks.get(id);
    if (!mark || question < mark.since) return;
    this.marks.set(id, { isSet, since: question });
    if (isSet !== mark.isSet) this.changes.emit([]);
  }
}

/** `marks.has` for a view, which is redrawn when it changes. */
export const useMark = <Id extends string | number>(
  marks: UserMarks<Id>,
  id: Id,
  recorded: boolean,
): boolean => useEmitter(marks.changes, () => marks.has(id, recorded));
