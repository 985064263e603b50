/*
 * Puts all sections on one page under an index of buttons that scroll to them. One array feeds
 * both the index and the sections, so a new entry appears in both at the same place. Content
 * passed as children stands above the index.
 */
import type { ReactNode } from "react";
import { PlainPage } from "../bars/plain_page.tsx";
import { BarsSection } from "./bars_section.tsx";
import { ControlsSection } from "./controls_section.tsx";
import { DialogsSection } from "./dialogs_section.tsx";
import { FormatsSection } from "./formats_section.tsx";
import styles from "./gallery.module.css";
import { ImagesSection } from "./images_section.tsx";
import { ListsSection } from "./lists_section.tsx";
import { StatesSection } from "./states_section.tsx";
import { TabsSection } from "./tabs_section.tsx";
import { TextViewsSection } from "./text_views_section.tsx";

/**
 * The title is the heading, the React key and the id in the document, so it must be unique, also
 * among the other ids on the page.
 */
const sections: { title: string; content: ReactNode }[] = [
  { title: "页面状态", content: <StatesSection /> },
  { title: "列表", content: <ListsSection /> },
  { title: "顶栏", content: <BarsSection /> },
  { title: "标签栏", content: <TabsSection /> },
  { title: "图片", content: <ImagesSection /> },
  { title: "控件", content: <ControlsSection /> },
  { title: "文字", content: <TextViewsSection /> },
  { title: "弹窗", content: <DialogsSection /> },
  { title: "格式", content: <FormatsSection /> },
];

/** Every shared piece in all its states: look here before writing a new one. */
export function GalleryPage({ children }: { children?: ReactNode }) {
  // The lookup by id may assume an element, because each title in the index also has its section
  // below, rendered from the same array.
  return (
    <PlainPage title="组件" className={styles.scroll}>
      {children}
      <nav className={styles.index}>
        {sections.map(({ title }) => (
          <button key={title} type="button" onClick={() => document.getElementById(title)!.scrollIntoView()}>
            {title}
          </button>
        ))}
      </nav>
      {sections.map(({ title, content }) => (
        <section key={title} id={title} className={styles.section}>
          <h2>{title}</h2>
          {content}
        </section>
      ))}
    </PlainPage>
  );
}
