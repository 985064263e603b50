import { type ComponentProps, type RefObject, useLayoutEffect, useRef } from "react";
import styles from "./app_text_input.module.css";

interface AppTextAreaProps extends Omit<ComponentProps<"textarea">, "onChange" | "ref"> {
  value: string;
  onChange: (text: string) => void;
  ref?: RefObject<HTMLTextAreaElement | null>;
}

/** Older Safaris leave the field as high as it is. */
const growsByItself = CSS.supports("field-sizing: content");

function fitToText(field: HTMLTextAreaElement): void {
  field.style.height = "0";
  field.style.height = `${field.scrollHeight + field.offsetHeight - field.clientHeight}px`;
}

/** For several lines. It is as high as its text, between the `min-height` and the `max-height` of its style. */
export function AppTextArea({ onChange, className = "", ref, ...area }: AppTextAreaProps) {
  const own = useRef<HTMLTextAreaElement>(null);
  const field = ref ?? own;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the text makes it higher
  useLayoutEffect(() => {
    if (!growsByItself) fitToText(field.current!);
  }, [field, area.value]);
  return (
    <textarea
      rows={1}
      {...area}
      ref={field}
      className={`${styles.area} ${className}`}
      onChange={(event) => onChange(event.target.value)}
    />
  );
}
