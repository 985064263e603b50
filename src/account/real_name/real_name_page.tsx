import { useRoute } from "../../kit/page_stack_view.tsx";
import { useController, useView } from "../../kit/use_controller.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { PrimaryButton } from "../../ui/controls/primary_button.tsx";
import { Form } from "../../ui/inputs/form.tsx";
import { FormRow, InputRow } from "../../ui/inputs/input_row.tsx";
import { SettingsCard } from "../../ui/settings/settings_card.tsx";
import { useSecuritySettings } from "../security/use_security_settings.ts";
import { type RealNameForm, RealNameFormController } from "./real_name_form_controller.ts";
import styles from "./real_name_page.module.css";
import { realNameTips } from "./real_name_tips.ts";

export function RealNamePage() {
  const route = useRoute();
  const form = useController(RealNameFormController, () => new RealNameFormController(route), {
    id: "realname_form",
  });
  const input = (field: keyof RealNameForm) => ({
    value: form.inputs[field],
    onChange: (text: string) => form.enter(field, text),
  });
  return (
    <PlainPage title="实名认证">
      <Form onSubmit={() => form.submitRealName()}>
        <SettingsCard>
          <InputRow label="姓名" placeholder="请输入姓名" {...input("name")} />
          <InputRow
            label="身份证"
            placeholder="请输入身份证号"
            autoCapitalize="characters"
            {...input("idNumber")}
          />
        </SettingsCard>
        <SettingsCard>
          <PhoneRow form={form} />
          <InputRow
            label="验证码"
            placeholder="请输入验证码"
            inputMode="numeric"
            autoComplete="one-time-code"
            {...input("smsCode")}
          />
        </SettingsCard>
        <div className={styles.submit} data-complete={form.formComplete}>
          <PrimaryButton type="submit" style={{ height: 50, borderRadius: 25 }}>
            提交
          </PrimaryButton>
        </div>
      </Form>
      <p className={styles.tips}>{realNameTips()}</p>
    </PlainPage>
  );
}

/** Where the code goes, and the button that sends it there. */
function PhoneRow({ form }: { form: RealNameFormController }) {
  const { countdown } = useView(form, "realname_code");
  const security = useSecuritySettings();
  const { phone, maskedPhone } = security;
  const isBound = phone !== "";
  return (
    <FormRow>
      手机号
      <span>{maskedPhone}</span>
      <button
        type="button"
        className={styles.code}
        onClick={() => (isBound ? form.sendRealNameCode(phone) : security.openPhoneBinding())}
      >
        {!isBound ? "去绑定" : countdown > 0 ? `${countdown}s` : "获取验证码"}
      </button>
    </FormRow>
  );
}
