import type { PictureSize } from "./picture_editor.ts";

const between = (least: number, value: number, most: number) => Math.min(most, Math.max(least, value));

/** On a picture as wide as a phone the text looks as it does on the screen. */
export const watermarkLook = (pictureWidth: number) => ({
  fontSize: between(14, (pictureWidth * 14) / 375, 50),
  gap: between(60, (pictureWidth * 60) / 375, 200),
  colour: "#99999950",
  angle: -0.78,
});

/** The middles of the texts that cover a picture. */
export function watermarkPlaces(picture: PictureSize, text: PictureSize): { x: number; y: number }[] {
  const { gap } = watermarkLook(picture.width);
  const places = [];
  for (let y = 0; y < picture.height; y += gap + text.height) {
    for (let x = 0; x < picture.width; x += gap + text.width) {
      places.push({ x: x + text.width / 2, y: y + text.height / 2 });
    }
  }
  return places;
}
