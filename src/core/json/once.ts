/**
 * For `filter`: things that exist once, such as rooms or teams, are there once, also when a backend names one of them twice.
 * One without an id, which is 0, "0" or "", may be any, and stays.
 */
export function once<T>(idOf: (thing: T) => string | number): (thing: T) => boolean {
  const known = new Set<string | number>();
  return (thing) => {
    const id = idOf(thing);
    return id === "" || String(id) === "0" || known.size < known.add(id).size;
  };
}
