import { Controller } from "../../kit/controller.ts";
import { pause } from "../../kit/pause.ts";
import { useController } from "../../kit/use_controller.tsx";
import { CommonAppBar } from "../bars/common_app_bar.tsx";
import { ListRows } from "../lists/list_rows.tsx";
import { ScrollController } from "../lists/scroll_controller.ts";
import { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import { UpwardList } from "../refresh_list/upward_list.tsx";
import styles from "./chat_sample.module.css";
import { longText } from "./sample_data.ts";

const pageSize = 30;
const oldest = 41;

/** Message 100 is the newest at first; every two seconds one comes. */
class ChatSampleController extends Controller {
  messages = Array.from({ length: pageSize }, (_, index) => 101 - pageSize + index);
  unseen = 0;
  readonly scroll = new ScrollController();
  readonly refresher = new PullRefreshController({ onRefresh: () => {}, onLoadMore: () => this.loadOlder() });
  private readsOlder = false;

  override onInit() {
    this.every(2_000, () => this.receive());
  }

  seeNewest(isSeen: boolean) {
    this.readsOlder = !isSeen;
    if (isSeen) this.unseen = 0;
    this.notify();
  }

  private receive() {
    this.messages = [...this.messages, this.messages.at(-1)! + 1];
    if (this.readsOlder) this.unseen++;
    this.notify();
  }

  private async loadOlder() {
    await pause(600);
    const first = Math.max(oldest, this.messages[0]! - pageSize);
    const older = Array.from({ length: this.messages[0]! - first }, (_, index) => first + index);
    this.messages = [...older, ...this.messages];
    if (first === oldest) this.refresher.setFooter("noMore");
    this.notify();
  }
}

export function ChatSample() {
  const controller = useController(ChatSampleController, () => new ChatSampleController());
  return (
    <div className={styles.page}>
      <CommonAppBar title="聊天" />
      <div className={styles.list}>
        <UpwardList
          scroll={controller.scroll}
          refresher={controller.refresher}
          onNewestSeen={(isSeen) => controller.seeNewest(isSeen)}
        >
          <ListRows items={controller.messages} rowKey={(message) => message}>
            {(message) => (
              <p className={styles.message} data-message={message}>
                {message}. {longText.slice(0, 6 + ((message * 17) % 50))}
              </p>
            )}
          </ListRows>
        </UpwardList>
        {controller.unseen > 0 && (
          <button type="button" className={styles.unseen} onClick={() => controller.scroll.toNewest()}>
            {controller.unseen}条新消息
          </button>
        )}
      </div>
      <input className={styles.input} placeholder="说点什么" aria-label="消息" />
    </div>
  );
}
