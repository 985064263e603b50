/** The order in which the app asks and the user does things: a reply knows nothing of what was done after its question. */
class OrderOfReplies {
  private last = 0;
  /** When the reply that is being read was asked for; 0 while none is. */
  question = 0;

  /** The number of this moment. */
  next(): number {
    return ++this.last;
  }

  /** Reads the reply to what was asked at the moment `question`. */
  read<T>(question: number, read: () => T): T {
    this.question = question;
    try {
      return read();
    } finally {
      this.question = 0;
    }
  }
}

export const ReplyOrder = new OrderOfReplies();
