import { useEffect, useRef } from "react";
import { useView } from "../../kit/use_controller.tsx";
import { AppTextArea } from "../../ui/inputs/app_text_area.tsx";
import type { ChatController } from "../conversation/chat_controller.ts";
import { changeBetween, followChange } from "../conversation/mention_ranges.ts";
import styles from "./chat_input_bar.module.css";

/** Where the user writes. */
export function ChatField({ chat, onAt }: { chat: ChatController; onAt?: (place: number) => void }) {
  const { draft } = useView(chat, "input");
  const field = useRef<HTMLTextAreaElement>(null);
  /** Where the selection begins before the field changes. */
  const caret = useRef(0);
  useEffect(() => {
    const element = field.current!;
    const remember = () => {
      caret.current = element.selectionStart;
    };
    element.addEventListener("beforeinput", remember); // React's own event is another
    chat.field = element;
    return () => {
      element.removeEventListener("beforeinput", remember);
      if (chat.field === element) chat.field = null;
    };
  }, [chat]);

  const follow = (text: string) => {
    const { selectionEnd } = field.current!;
    const change = changeBetween({ text: draft.text, caret: caret.current }, { text, caret: selectionEnd });
    draft.write(text, followChange(draft.mentions, change, text));
    if (change.text === "@") onAt?.(change.start);
  };
  return (
    <AppTextArea
      ref={field}
      className={styles.field}
      placeholder="请输入消息~"
      aria-label="消息"
      spellCheck={false}
      value={draft.text}
      onChange={follow}
      onBlur={() => chat.followField()}
    />
  );
}
