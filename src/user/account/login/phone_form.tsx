import type { FormEvent } from "react";
import { PrimaryButton } from "../../../ui/controls/primary_button.tsx";
import { assetUrl } from "../../../ui/images/asset_url.ts";
import { AppTextInput } from "../../../ui/inputs/app_text_input.tsx";
import styles from "./phone_form.module.css";

interface PhoneFormProps {
  title: string;
  note: string;
  phone: string;
  onPhone: (text: string) => void;
  onNext: () => void;
}

export function PhoneForm({ title, note, phone, onPhone, onNext }: PhoneFormProps) {
  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur();
    onNext();
  };
  return (
    <form className={styles.form} onSubmit={submit}>
      <h1 className={styles.title}>{title}</h1>
      <p className={styles.note}>{note}</p>
      <div className={styles.field}>
        <AppTextInput
          type="tel"
          value={phone}
          onChange={onPhone}
          placeholder="请输入手机号"
          aria-label="手机号"
          autoComplete="tel"
        />
        {phone !== "" && (
          <button type="button" className={styles.clear} aria-label="清空" onClick={() => onPhone("")}>
            <img
              src={assetUrl("assets/images/common/account/textfield_clear.png")}
              alt=""
              width={16}
              height={16}
            />
          </button>
        )}
      </div>
      <PrimaryButton type="submit">下一步</PrimaryButton>
    </form>
  );
}
