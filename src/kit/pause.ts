/** Lets others work for so many milliseconds; without a number, until the next task. */
export const pause = (ms = 0): Promise<undefined> => new Promise((resolve) => setTimeout(resolve, ms));
