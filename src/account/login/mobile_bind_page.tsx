import { useRouteOf } from "../../core/navigation/page_opener.ts";
import { useController } from "../../kit/use_controller.tsx";
import { openPhoneBinding } from "../../pages/account_pages.ts";
import { CloseAppBar } from "../../ui/bars/common_app_bar.tsx";
import styles from "./login_page.module.css";
import { MobileBindController } from "./mobile_bind_controller.ts";
import { PhoneForm } from "./phone_form.tsx";

export function MobileBindPage({ userId }: { userId?: string }) {
  const route = useRouteOf(openPhoneBinding);
  const controller = useController(MobileBindController, () => new MobileBindController(userId, route));
  return (
    <div className={styles.page}>
      <CloseAppBar onClose={() => controller.leave()} />
      <PhoneForm
        title="绑定手机号"
        note="请输入您要绑定的手机号"
        phone={controller.phoneInput}
        onPhone={(text) => controller.enterPhone(text)}
        onNext={() => controller.next()}
      />
    </div>
  );
}
