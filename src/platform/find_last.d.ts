/** The one thing newer than ES2022 that the oldest browsers of the app's users have. */
interface FindsLast<T> {
  findLast<Wanted extends T>(fits: (entry: T, index: number) => entry is Wanted): Wanted | undefined;
  findLast(fits: (entry: T, index: number) => unknown): T | undefined;
  findLastIndex(fits: (entry: T, index: number) => unknown): number;
}
interface Array<T> extends FindsLast<T> {}
interface ReadonlyArray<T> extends FindsLast<T> {}
