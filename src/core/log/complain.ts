/** Bound before the console is captured, so that a log that can't be written doesn't fill itself with its complaints. */
export const complain = console.warn.bind(console);
