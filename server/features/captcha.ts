import { randomInt } from "node:crypto";
import { drawing, Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";

const letters = "ACDEFHJKLMNPRTUVWXY3479";

/** The picture whose characters a person copies before an SMS code is sent. */
export function captchaEndpoints(backend: Backend) {
  /** The text of each picture, by the key that the app made up for it. */
  const texts = new Map<string, string>();

  backend.serve("/resource/app-do/kaptcha", (query) => {
    const text = Array.from({ length: 4 }, () => letters[randomInt(letters.length)]).join("");
    texts.set(query.get("key") ?? "", text);
    return drawing(draw(text));
  });

  backend.on("/resource/app-do/kaptchaValidate", ({ key, code }) => {
    const text = texts.get(key);
    texts.delete(key); // one guess for each picture
    if (!text || text !== String(code).trim().toUpperCase()) throw new Refusal(400, "验证码不正确");
  });

  backend.control(
    "GET /demo/captchas",
    "the texts of the captcha pictures that wait for an answer, by key",
    () => Object.fromEntries(texts),
  );
}

function draw(text: string): string {
  const characters = [...text].map((character, index) => {
    const [x, y, turn] = [14 + index * 20, 30 + randomInt(-4, 5), randomInt(-25, 26)];
    return `<text x="${x}" y="${y}" transform="rotate(${turn} ${x} ${y})">${character}</text>`;
  });
  const lines = Array.from(
    { length: 3 },
    () => `<path d="M0 ${randomInt(43)}Q45 ${randomInt(43)} 90 ${randomInt(43)}" />`,
  );
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 90 43">
<rect width="90" height="43" fill="#f2f5fa" />
<g font-family="sans-serif" font-size="24" font-weight="bold" fill="#3d5a80" text-anchor="middle">${characters.join("")}</g>
<g fill="none" stroke="#8fa3bf">${lines.join("")}</g>
</svg>`;
}
