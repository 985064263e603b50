import { idText, pageOpener } from "../core/navigation/page_opener.ts";

/** A page of the web, inside the app. */
export const openWebPage = pageOpener("/customModel", ({ url, title }) => ({
  url: idText(url),
  title: idText(title),
}));
