/*
 * A chat with invented messages that loads older pages on demand while new messages keep arriving.
 * The controller owns the conversation and the scroll position; the conversation calls notify when
 * it changes, and the view reads its rows and its count of unseen messages.
 */
import { ApiResponse } from "../../core/net/api_response.ts";
import { Controller } from "../../kit/controller.ts";
import { pause } from "../../kit/pause.ts";
import { useController } from "../../kit/use_controller.tsx";
import { CommonAppBar } from "../bars/common_app_bar.tsx";
import { ScrollController } from "../lists/scroll_controller.ts";
import { LoadedConversation } from "../page_states/loaded_conversation.ts";
import { LoadedPagesView } from "../page_states/loaded_pages_view.tsx";
import styles from "./chat_sample.module.css";
import { longText } from "./sample_data.ts";

const pageSize = 30;
/**
 * With 100 as the newest there are 60 messages to fetch, exactly two full pages.
 */
const oldest = 41;

/** Message 100 is the newest at first; every two seconds one comes. */
class ChatSampleController extends Controller {
  readonly scroll = new ScrollController();
  readonly messages = this.own(
    new LoadedConversation<{ id: number }>(
      (before) => this.fetchBefore(before?.id ?? 101),
      () => this.notify(),
      { idOf: ({ id }) => id, pageSize },
    ),
  );

  override onInit() {
    void this.messages.load();
    // The next id follows the last row, so the rows must run from old to new. Without rows it
    // starts at 101.
    this.every(2_000, () => this.messages.add({ id: (this.messages.rows.at(-1)?.id ?? 100) + 1 }));
  }

  private async fetchBefore(id: number) {
    await pause(id > 100 ? 0 : 600);
    // The id itself is left out. 101 gives 71 to 100, 71 gives 41 to 70, and 41 gives an empty
    // page, because first can't go below the oldest.
    const first = Math.max(oldest, id - pageSize);
    return ApiResponse.of(Array.from({ length: id - first }, (_, index) => ({ id: first + index })));
  }
}

export function ChatSample() {
  const { messages, scroll } = useController(ChatSampleController, () => new ChatSampleController());
  // The length of a text depends on its id alone, from 6 to at most 55 characters, so a message
  // looks the same in each render.
  return (
    <div className={styles.page}>
      <CommonAppBar title="聊天" />
      <div className={styles.list}>
        <LoadedPagesView of={messages} scroll={scroll}>
          {({ id }) => (
            <p className={styles.message} data-message={id}>
              {id}. {longText.slice(0, 6 + ((id * 17) % 50))}
            </p>
          )}
        </LoadedPagesView>
        {messages.unseen > 0 && (
          <button type="button" className={styles.unseen} onClick={() => scroll.toNewest()}>
            {messages.unseen}条新消息
          </button>
        )}
      </div>
      <input className={styles.input} placeholder="说点什么" aria-label="消息" />
    </div>
  );
}
