/** States of a match, as the backend numbers them. Between the two it is in play or in a break; above, it was called off. */
export const FootballStatus = { notStarted: 1, finished: 7 };
export const BasketballStatus = { notStarted: 1, finished: 10 };

/** It is in play, in a break or over, and so has a score. */
export const hasBegun = ({ notStarted, finished }: typeof FootballStatus, status: number): boolean =>
  notStarted < status && status <= finished;

export const isInPlay = ({ notStarted, finished }: typeof FootballStatus, status: number): boolean =>
  notStarted < status && status < finished;
