import type { ComponentProps } from "react";
import { hideKeyboard } from "../../platform/keyboard.ts";

interface FormProps extends Omit<ComponentProps<"form">, "onSubmit"> {
  /** For who goes on writing, or may have to correct something. */
  keepsKeyboard?: boolean;
  onSubmit: () => void;
}

/** Fields that are sent together, by a button of the type "submit" or by the keyboard's own. */
export const Form = ({ keepsKeyboard = false, onSubmit, ...form }: FormProps) => (
  <form
    {...form}
    onSubmit={(event) => {
      event.preventDefault();
      if (!keepsKeyboard) hideKeyboard();
      onSubmit();
    }}
  />
);
