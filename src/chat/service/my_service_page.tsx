import { ResourceApi, type ResourceConfigItem } from "../../core/config/resource_api.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { openServiceChat } from "../../pages/chat_pages.ts";
import { WeChat } from "../../platform/wechat.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { copyAndSaySo } from "../../ui/copy_and_say_so.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import { useLoaded } from "../../ui/page_states/use_loaded.ts";
import { platformService } from "../model/dialog_message.ts";
import styles from "./my_service_page.module.css";

/** The ways to reach the customer service. */
export function MyServicePage() {
  const entries = useLoaded(() => ResourceApi.requestList("app_res_contact"));
  return (
    <PlainPage title="我的客服" scrolls={false}>
      <LoadedView of={entries}>
        {(list) => (
          <div className={styles.card}>
            {list.map((entry, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: two entries may be the same
              <ServiceContactRow key={index} entry={entry} />
            ))}
          </div>
        )}
      </LoadedView>
    </PlainPage>
  );
}

/** An entry that leads nowhere can be copied. */
function ServiceContactRow({ entry }: { entry: ResourceConfigItem }) {
  const { imgUrl, button, content, href } = entry;
  return (
    <div className={styles.row}>
      <button type="button" className={styles.open} onClick={() => openServiceContact(entry)}>
        <AppImage src={imgUrl} width={30} radius={15} />
        {button}
        <span className={styles.value}>{content}</span>
        {href !== "" && <AppImage src="assets/images/common/arrow/arrow_right.png" width={24} />}
      </button>
      {href === "" && (
        <button
          type="button"
          aria-label={`复制${button}`}
          className={styles.copy}
          onClick={() => copyAndSaySo(content, "已复制到剪切板")}
        >
          <AppImage src="assets/images/common/copy_text.png" width={22} />
        </button>
      )}
    </div>
  );
}

async function openServiceContact({ title, href, extInfo }: ResourceConfigItem): Promise<void> {
  const info = tryDecodeJsonMap(extInfo || "{}");
  if (title === "app_online") await openServiceChat({ serviceId: platformService, from: "contact" });
  else if (title === "wx_online") await askForWeChat(info ?? {}, href);
  else if (href !== "") await AppRouter.push(href, info ?? {});
}

async function askForWeChat(info: Record<string, unknown>, address: string): Promise<void> {
  const { corpId = "", tip, button1 = "取消", button2 = "确定" } = info;
  if (corpId === "" || typeof tip !== "string") return;
  const agrees = await askUser({
    look: "card",
    title: "提示",
    content: tip,
    cancelText: String(button1),
    confirmText: String(button2),
  });
  if (agrees && !(await WeChat.openCustomerService(String(corpId), address)))
    showToastMessage("微信打开失败");
}
