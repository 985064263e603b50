import type { ComponentProps } from "react";
import styles from "./app_text_input.module.css";

interface AppTextInputProps extends Omit<ComponentProps<"input">, "onChange"> {
  value: string;
  onChange: (text: string) => void;
}

export const AppTextInput = ({ onChange, className = "", ...input }: AppTextInputProps) => (
  <input
    {...input}
    className={`${styles.input} ${className}`}
    onChange={(event) => onChange(event.target.value)}
  />
);
