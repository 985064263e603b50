import type { ComponentProps } from "react";
import { PrimaryButton } from "../controls/primary_button.tsx";
import { assetUrl } from "../images/asset_url.ts";
import { AppTextInput } from "./app_text_input.tsx";
import styles from "./entry_form.module.css";
import { Form } from "./form.tsx";

interface EntryFormProps extends ComponentProps<typeof AppTextInput> {
  title?: string;
  note?: string;
  /** Stands below the field: what may be entered. */
  help?: string;
  submitText: string;
  onSubmit: () => void;
}

/** Asks for one thing, such as a phone number. */
export const EntryForm = ({ title, note, help, submitText, onSubmit, ...input }: EntryFormProps) => (
  <Form onSubmit={onSubmit}>
    {title && <h1 className={styles.title}>{title}</h1>}
    {note && <p className={styles.note}>{note}</p>}
    <div className={styles.field}>
      <AppTextInput {...input} />
      {input.value !== "" && (
        <button type="button" className={styles.clear} aria-label="清空" onClick={() => input.onChange("")}>
          <img
            src={assetUrl("assets/images/common/account/textfield_clear.png")}
            alt=""
            width={16}
            height={16}
          />
        </button>
      )}
    </div>
    {help && <p className={styles.help}>{help}</p>}
    <PrimaryButton type="submit">{submitText}</PrimaryButton>
  </Form>
);
