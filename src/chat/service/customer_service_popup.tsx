import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { openServiceChat, type ServiceChatArguments } from "../../pages/chat_pages.ts";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import styles from "./service_chat.module.css";
import { ServiceChat } from "./service_chat_page.tsx";

const sheetName = "service_chat";

/** A conversation with the service in a sheet, so that the page below, such as a live room, goes on. One at a time. */
export const CustomerServicePopup = {
  async show(args: ServiceChatArguments): Promise<void> {
    if (!(await Session.ensureLoggedIn())) return;
    const opened = openServiceChat.read(args);
    closeSheet();
    const leaving = Session.whenUserLeaves(closeSheet);
    await showAppGeneralDialog(<CustomerServiceSheet opened={opened} />, {
      background: "var(--background)",
      label: "客服会话",
      name: sheetName,
      standsAlone: true, // one talks on when the broadcast below ends
    });
    leaving.dispose();
  },
};

const closeSheet = () => AppRouter.stack.routes.find(({ name }) => name === sheetName)?.close();

function CustomerServiceSheet({ opened }: { opened: Required<ServiceChatArguments> }) {
  const { close } = useRoute();
  return (
    <div className={styles.sheet}>
      <header className={styles.head}>
        <h2>客服会话</h2>
        <BarAction label="关闭" onTap={() => close()}>
          <AppImage src="assets/images/common/close_black.png" width={16} />
        </BarAction>
      </header>
      <ServiceChat opened={opened} />
    </div>
  );
}
