/** Within this time a second tap still means what stood there at the first. */
export const doubleTapMs = 500;
