import { EntryForm } from "../../ui/inputs/entry_form.tsx";

interface PhoneFormProps {
  title: string;
  note: string;
  phone: string;
  onPhone: (text: string) => void;
  onNext: () => void;
}

export const PhoneForm = ({ title, note, phone, onPhone, onNext }: PhoneFormProps) => (
  <EntryForm
    title={title}
    note={note}
    submitText="下一步"
    onSubmit={onNext}
    type="tel"
    value={phone}
    onChange={onPhone}
    placeholder="请输入手机号"
    aria-label="手机号"
    autoComplete="tel"
  />
);
