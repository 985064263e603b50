/*
 * Shows the notice about deleting an account, with the confirming button outside the scroll area
 * so that it doesn't scroll away with the text; the page keeps no state and hands a press straight
 * to deleteAccount.
 */
import { CommonAppBar } from "../../ui/bars/common_app_bar.tsx";
import { PrimaryButton } from "../../ui/controls/primary_button.tsx";
import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { deleteAccount } from "./account_deletion.ts";
import styles from "./account_deletion_page.module.css";
import { DeletionNotice } from "./deletion_notice.tsx";

export function AccountDeletionPage() {
  return (
    <div className={styles.page}>
      <CommonAppBar title="注销账号" />
      <ScrollArea className={styles.content}>
        <DeletionNotice />
      </ScrollArea>
      <div className={styles.bottom}>
        <PrimaryButton onClick={deleteAccount}>已清楚风险 确认注销</PrimaryButton>
      </div>
    </div>
  );
}
