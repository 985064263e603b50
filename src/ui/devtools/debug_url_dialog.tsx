/*
 * Asks for an address in a dialog and opens the one that is chosen. The view holds the typed text
 * and a copy of the stored history. Choosing stores the address and then closes the dialog with
 * it, which hands it to the waiting opener; changes to the history only refresh the list.
 */
import { useState } from "react";
import {
  chooseDebugUrl,
  clearDebugUrlHistory,
  loadDebugUrlHistory,
  readCurrentDebugUrl,
  removeDebugUrlFromHistory,
} from "../../core/devtools/debug_urls.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { openWebPage } from "../../pages/web_pages.ts";
import { readClipboardText } from "../../platform/clipboard.ts";
import { DialogCard, type DialogResult } from "../dialogs/dialog_card.tsx";
import { AppTextInput } from "../inputs/app_text_input.tsx";
import { showAppDialog } from "../overlay/app_overlays.tsx";
import styles from "./debug_url_dialog.module.css";

/** For developers: opens any web page inside the app. */
export async function openDebugWebUrl(): Promise<void> {
  const url = await showAppDialog<string>(<DebugUrlInputView initial={readCurrentDebugUrl()} />);
  // Cancelling gives no address, so nothing opens.
  if (url) await openWebPage({ url });
}

function DebugUrlInputView({ initial }: { initial: string }) {
  const { close } = useRoute();
  const [text, setText] = useState(initial);
  // Passed uncalled, so that React reads the stored history only for the first render.
  const [history, setHistory] = useState(loadDebugUrlHistory);
  // An empty address leaves the dialog open. Storing is awaited before closing, so if it fails the
  // dialog stays too.
  const choose = async (url: string) => {
    if (url === "") return;
    await chooseDebugUrl(url);
    close(url);
  };
  // Takes a change already under way and reads the history again once it is done; if it rejects,
  // the list stays as it was. Enter in the field also comes through here, and so stores the
  // address without closing.
  const change = async (changing: Promise<unknown>) => {
    await changing;
    setHistory(loadDebugUrlHistory());
  };
  const paste = async () => {
    const pasted = (await readClipboardText()).trim();
    // A clipboard with nothing but blanks doesn't wipe what has been typed.
    if (pasted !== "") setText(pasted);
  };
  // Trimmed here, so a text of blanks counts as empty in `choose`.
  const answer = (result: DialogResult) => (result === "confirm" ? choose(text.trim()) : close());
  return (
    <DialogCard
      title="打开网页"
      buttons={[
        { text: "取消", result: "cancel" },
        { text: "打开", result: "confirm" },
      ]}
      onTap={answer}
      className={styles.card}
      extra={
        <>
          <div className={styles.row}>
            <AppTextInput
              className={styles.input}
              type="url"
              aria-label="网址"
              placeholder="输入或选择 Web URL"
              value={text}
              onChange={setText}
              onKeyDown={({ key }) =>
                key === "Enter" && text.trim() !== "" && change(chooseDebugUrl(text.trim()))
              }
            />
            <button type="button" onClick={paste}>
              粘贴
            </button>
          </div>
          {history.map((url) => (
            <div key={url} className={styles.row}>
              <button type="button" className={styles.url} onClick={() => choose(url)}>
                {url}
              </button>
              <button type="button" onClick={() => change(removeDebugUrlFromHistory(url))}>
                删除
              </button>
            </div>
          ))}
          {history.length > 0 && (
            <button type="button" className={styles.clear} onClick={() => change(clearDebugUrlHistory())}>
              清空历史
            </button>
          )}
        </>
      }
    />
  );
}
