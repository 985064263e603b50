/** "2024-2025" reads "24-25". */
export function seasonLabel(season: string): string {
  if (season === "") return "请选择";
  if (!season.includes("-")) return season;
  return season
    .split("-")
    .map((part) => (part.length >= 4 ? part.slice(2, 4) : part))
    .join("-");
}
