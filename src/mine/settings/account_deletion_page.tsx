/*
 * Shows what deleting the account entails, above a button that starts the deletion; that still
 * asks for a confirmation.
 */
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { PrimaryButton } from "../../ui/controls/primary_button.tsx";
import { deleteAccount } from "./account_deletion.ts";
import { DeletionNotice } from "./deletion_notice.tsx";

export function AccountDeletionPage() {
  return (
    <PlainPage
      title="注销账号"
      bottom={<PrimaryButton onClick={deleteAccount}>已清楚风险 确认注销</PrimaryButton>}
    >
      <DeletionNotice />
    </PlainPage>
  );
}
