import type { ReactNode } from "react";
import { useView } from "../../kit/use_controller.tsx";
import { PhotoUtil } from "../../media/photo_util.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { ChatController } from "../conversation/chat_controller.ts";
import { ChatField } from "./chat_field.tsx";
import styles from "./chat_input_bar.module.css";

/** Touching a button beside the field leaves the keyboard as it is. */
const keepFocus = (event: { preventDefault(): void }) => event.preventDefault();

interface ChatInputBarProps {
  chat: ChatController;
  /** Somebody typed an "@", which stands there. */
  onAt?: (place: number) => void;
  /** More entries of the panel. */
  children?: ReactNode;
}

export function ChatInputBar({ chat, onAt, children }: ChatInputBarProps) {
  const { draft, isPanelOpen } = useView(chat, "input");
  return (
    <div className={styles.bar}>
      <div className={styles.entry}>
        <ChatField chat={chat} onAt={onAt} />
        <button
          type="button"
          aria-label="更多功能"
          aria-expanded={isPanelOpen}
          onMouseDown={keepFocus}
          onClick={() => chat.togglePanel()}
        >
          <AppImage src="assets/images/chat/chat_input_more.png" width={26} />
        </button>
        <button
          type="button"
          className={styles.send}
          data-blank={draft.isBlank}
          onMouseDown={keepFocus}
          onClick={() => chat.sendText()}
        >
          发送
        </button>
      </div>
      {isPanelOpen && (
        <div className={styles.panel}>
          <PanelEntry
            label="相册"
            icon="assets/images/chat/chat_input_photo.png"
            onTap={() => PhotoUtil.pickAndUpload((image) => void chat.sendImage(image))}
          />
          {children}
        </div>
      )}
    </div>
  );
}

interface PanelEntryProps {
  label: string;
  icon: string;
  onTap: () => void;
}

export const PanelEntry = ({ label, icon, onTap }: PanelEntryProps) => (
  <button type="button" className={styles.panel_entry} onMouseDown={keepFocus} onClick={onTap}>
    <span>
      <AppImage src={icon} width={24} />
    </span>
    {label}
  </button>
);
