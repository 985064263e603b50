import createPurifier, { type Config } from "dompurify";

const names = (text: string) => text.split(/\s+/);

const config = {
  ALLOWED_TAGS: names(
    `a b big blockquote br center code dd del div dl dt em figcaption figure font h1 h2 h3 h4 h5 h6 hr i img ins li ol p
    pre s section small span strike strong sub sup table tbody td tfoot th thead tr u ul`,
  ),
  ALLOWED_ATTR: names("align alt color colspan data-copy data-url height href rowspan size src style width"),
  ALLOW_ARIA_ATTR: false,
  ALLOW_DATA_ATTR: false,
  // These hold texts and jumps, which may begin like an address.
  ADD_URI_SAFE_ATTR: ["data-copy", "data-url"],
  // A web address, or anything without a scheme.
  ALLOWED_URI_REGEXP: /^(?:https?:|[^a-z]|[a-z+.-]+(?:[^a-z+.\-:]|$))/i,
} satisfies Config;

/** Colours and spaces a text; fetches nothing and lays nothing over the rest of the page. */
const harmlessStyle =
  /^(color|background-color|font-(size|style|weight)|text-(align|indent|decoration.*)|line-height|letter-spacing|vertical-align|list-style-type|(max-)?width|(margin|padding|border(?!-image))-.+)$/;

const purifier = createPurifier(window);

purifier.addHook("afterSanitizeAttributes", (node) => {
  const element = node as HTMLElement;
  const { style } = element;
  for (const name of Array.from(style)) {
    if (!harmlessStyle.test(name)) style.removeProperty(name);
  }
  // The page may be narrower, also than "none". A table scrolls, and its cells know no share of a page.
  const { maxWidth, marginLeft, marginRight } = style;
  if (!(maxWidth || marginLeft || marginRight) || element.matches("td, th")) return;
  const hasLength = (value: string) => /\d/.test(value);
  const room = ["100%", marginLeft, marginRight].filter(hasLength).join(" - ");
  style.maxWidth = `min(${room}, ${hasLength(maxWidth) ? maxWidth : "100%"})`;
});

/** Leaves of a text from outside what formats it: no scripts, handlers, forms, frames or script addresses. */
export const sanitizeHtml = (html: string): DocumentFragment =>
  purifier.sanitize(html, { ...config, RETURN_DOM_FRAGMENT: true })!;
