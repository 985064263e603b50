const hexColour = /^#([a-f\d]{3}|[a-f\d]{6}|[a-f\d]{8})$/i;

export const isHexColorText = (text: string): boolean => hexColour.test(text);

/** The backend's "#RRGGBB" or "#AARRGGBB" as a colour for styles; white when it is neither. */
export function parseHexColor(text: string | null | undefined): string {
  if (!text || !isHexColorText(text)) return "#ffffff";
  return text.length === 9 ? `#${text.slice(3)}${text.slice(1, 3)}` : text;
}
