/** States of a match, as the backend numbers them. Between the two it is in play or in a break; above, it was called off. */
export const FootballStatus = { notStarted: 1, finished: 7, periods: [2, 4] };
export const BasketballStatus = { notStarted: 1, finished: 10, periods: [2, 4, 6, 8] };

/** It is in play, in a break or over, and so has a score. */
export const hasBegun = ({ notStarted, finished }: typeof FootballStatus, status: number): boolean =>
  notStarted < status && status <= finished;

export const isInPlay = ({ notStarted, finished }: typeof FootballStatus, status: number): boolean =>
  notStarted < status && status < finished;

/** Not started, or in play. */
export const isUnfinished = (statuses: typeof FootballStatus, status: number): boolean =>
  status === statuses.notStarted || isInPlay(statuses, status);

/** A half or a quarter is played, and not the break behind it. */
export const isClockRunning = ({ periods }: typeof FootballStatus, status: number): boolean =>
  periods.includes(status);
