/** A count for people: above 10000 in 万 with one decimal. A text that is no number gives "0". */
export function formatCountWan(value: number | string): string {
  if (value === "") return "";
  const count = Number(value);
  if (Number.isNaN(count)) return "0";
  return count > 10_000 ? `${(count / 10_000).toFixed(1)}万` : String(count);
}

/** At most two decimals, without zeros at the end. */
export function formatDecimal2(value: number | null): string {
  const number = value ?? 0;
  // Math.round takes halves up; amounts round them away from zero.
  return String((Math.sign(number) * Math.round(Math.abs(number) * 100)) / 100);
}
