/** A payment on its way. Amounts in cents. */
export interface PendingPayment {
  amount: number;
  /** It also buys what it is for; otherwise it only brings in money. */
  buys: boolean;
  /** Paid in another app or on another page, from which the user may come back without an answer. */
  isElsewhere: boolean;
  /**
   * What there was to pay with when it began, and the diamonds to which a later balance is held. When nobody knew them,
   * they are no number, and the balance tells nothing.
   */
  availableBefore: number;
  diamondsBefore: number;
}

/** What the diamonds tell of a payment that nobody has answered. */
export const hasGoneThrough = ({ buys, diamondsBefore }: PendingPayment, diamonds: number): boolean =>
  buys ? diamonds < diamondsBefore : diamonds > diamondsBefore;
