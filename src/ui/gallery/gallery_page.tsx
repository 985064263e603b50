import { DialogsSection } from "./dialogs_section.tsx";
import { FormatsSection } from "./formats_section.tsx";

/** Every shared piece in all its states: look here before writing a new one. */
export function GalleryPage() {
  return (
    <div style={{ height: "100%", padding: 16, overflowY: "auto" }}>
      <DialogsSection />
      <FormatsSection />
    </div>
  );
}
