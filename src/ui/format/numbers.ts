/** A count for people: above 10000 in 万 with one decimal. A text that is no number gives "0". */
export function formatCountWan(value: number | string): string {
  if (value === "") return "";
  const count = Number(value);
  if (Number.isNaN(count)) return "0";
  return count > 10_000 ? `${(count / 10_000).toFixed(1)}万` : String(count);
}

/** Halves are rounded away from zero. */
export function roundTo2Decimals(value: number): number {
  const hundredths = Number((Math.abs(value) * 100).toPrecision(15)); // 1.005 * 100 is 100.49999999999999
  return (Math.sign(value) * Math.round(hundredths)) / 100 || 0;
}

/** At most two decimals, without zeros at the end. */
export const formatDecimal2 = (value: number | null): string => String(roundTo2Decimals(value ?? 0));
