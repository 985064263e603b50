import { HtmlContentView } from "../../../ui/html/html_content_view.tsx";
import styles from "./introduction.module.css";

/** What the editors wrote about a competition; nothing when they didn't. */
export const Introduction = ({ title, html }: { title: string; html: string }) =>
  html === "" ? null : (
    <section className={styles.introduction}>
      <h2>{title}</h2>
      <HtmlContentView html={html} className={styles.text} />
    </section>
  );
