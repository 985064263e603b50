import { type ComponentProps, type ReactNode, useId } from "react";
import { AppTextInput } from "./app_text_input.tsx";
import styles from "./input_row.module.css";

/** One of several fields in a `SettingsCard`, behind its name. */
export function InputRow({ label, ...input }: ComponentProps<typeof AppTextInput> & { label: string }) {
  const id = useId();
  return (
    <FormRow>
      <label htmlFor={id}>{label}</label>
      <AppTextInput id={id} autoComplete="off" {...input} />
    </FormRow>
  );
}

/** For what else stands among them: its name, what it holds, and perhaps a button. */
export const FormRow = ({ children }: { children: ReactNode }) => (
  <div className={styles.row}>{children}</div>
);
