/*
 * A text field and a send button that both hand the text to `draft`. Enter and the button differ
 * only in the trigger they name. `send` gives false for a blank text, and then the input stays
 * open.
 */
import type { RefObject } from "react";
import { AppTextInput } from "../../ui/inputs/app_text_input.tsx";
import { Form } from "../../ui/inputs/form.tsx";
import type { ChatDraft } from "./chat_draft.ts";
import styles from "./live_chat_input.module.css";

/**
 * `onClose` is called after a successful send and also when the field loses focus, so it has to
 * bear being called twice for one closing.
 */
interface LiveChatInputProps {
  draft: ChatDraft;
  field: RefObject<HTMLInputElement | null>;
  onTap: () => void;
  onClose: () => void;
}

/** Where one writes, above the keyboard. */
export const LiveChatInput = ({ draft, field, onTap, onClose }: LiveChatInputProps) => (
  <Form keepsKeyboard className={styles.band} onSubmit={() => draft.send("input_submit") && onClose()}>
    <AppTextInput
      ref={field}
      className={styles.field}
      value={draft.text}
      onChange={(text) => draft.write(text)}
      onClick={onTap}
      onBlur={onClose}
      placeholder="说说你的想法"
      aria-label="说说你的想法"
      enterKeyHint="send"
      autoComplete="off"
    />
    <button
      type="button"
      className={styles.send}
      onMouseDown={(event) => event.preventDefault()} // the keyboard stays until the text is sent
      onClick={() => draft.send("input_suffix") && onClose()}
    >
      发送
    </button>
  </Form>
);
