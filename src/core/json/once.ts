type Id = string | number | bigint;

/** What has no id may be any. */
export const isWithoutId = (id: Id): boolean => id === "" || String(id) === "0";

/**
 * For `filter`: things that exist once, such as rooms or teams, are there once, also when a backend names one of them twice.
 * One without an id may be any, and stays.
 */
export function once<T>(idOf: (thing: T) => Id): (thing: T) => boolean {
  const known = new Set<Id>();
  return (thing) => {
    const id = idOf(thing);
    return isWithoutId(id) || known.size < known.add(id).size;
  };
}
