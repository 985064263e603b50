/** "2024-2025" reads "24-25". */
export function seasonLabel(season: string): string {
  if (season === "") return "请选择";
  if (!season.includes("-")) return season;
  return season
    .split("-")
    .map((part) => (part.length >= 4 ? part.slice(2, 4) : part))
    .join("-");
}

/** Tell the parts of a season apart, also in a newer list of them: by their names, and two of one name by their order. */
export const keysOfParts = (names: readonly string[]): string[] =>
  names.map((name, place) => `${name} ${names.slice(0, place).filter((other) => other === name).length}`);
