import { useState } from "react";
import { showImagePreview } from "../../media/image_preview/image_preview_view.tsx";
import { useLongPress } from "../../ui/controls/use_long_press.ts";
import { assetUrl } from "../../ui/images/asset_url.ts";
import { useLostPicture } from "../../ui/images/lost_pictures.ts";
import type { ChatController } from "../conversation/chat_controller.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import styles from "./bubbles.module.css";
import { pictureOf, shownSizeOf, unknownSize } from "./chat_picture.ts";

interface ChatImageItemProps {
  chat: ChatController;
  message: ChatMessage;
  onLongPress?: () => void;
}

/** A picture that keeps its place; a tap opens it, or tries again when it didn't come. */
export function ChatImageItem({ chat, message, onLongPress }: ChatImageItemProps) {
  const { src, size: written } = pictureOf(message.content);
  const { seenSizes } = chat.kept;
  const lost = useLostPicture(src);
  const isMissing = src === "" || lost.isMissing;
  const [size, setSize] = useState(written ?? seenSizes.get(message.id));
  const open = () => (isMissing ? lost.tryAgain() : showImagePreview(src));
  return (
    <button
      type="button"
      aria-label={isMissing ? "图片加载失败，点击重试" : "查看图片"}
      className={`${styles.bubble} ${styles.picture}`}
      style={size ? shownSizeOf(size) : unknownSize}
      onClick={open}
      {...useLongPress(onLongPress)}
    >
      <img
        src={isMissing ? assetUrl("assets/images/chat/chat_photo_error.png") : src}
        alt=""
        draggable={false}
        onError={() => isMissing || lost.onError()}
        onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) => {
          lost.onLoad();
          if (isMissing || size || width === 0) return;
          seenSizes.set(message.id, { width, height });
          setSize({ width, height });
        }}
      />
    </button>
  );
}
