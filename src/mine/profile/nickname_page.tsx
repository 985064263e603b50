/*
 * Shows a form for a new nickname whose text lives in the controller rather than in the page.
 * Typing and submitting are both handed on to the controller, which closes this page through the
 * route it is given here. The touch handler surrounds the whole form: a move that began on the
 * input keeps the keyboard, any other puts it away.
 */
import { useUserService } from "../../account/user_service.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { hideKeyboard } from "../../platform/keyboard.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { EntryForm } from "../../ui/inputs/entry_form.tsx";
import { NicknameController } from "./nickname_controller.ts";
import styles from "./nickname_page.module.css";

export function NicknamePage() {
  const route = useRoute();
  const controller = useController(NicknameController, () => new NicknameController(route));
  const { user } = useUserService();
  return (
    <PlainPage title="修改昵称" className={styles.content}>
      <div
        className={styles.whole}
        onTouchMove={({ target }) => target instanceof HTMLInputElement || hideKeyboard()}
      >
        <EntryForm
          submitText="完成"
          onSubmit={() => controller.submitNickname()}
          help="请输入6个汉字或12个字符以内昵称，仅支持中文、英文、数字"
          value={controller.nickname}
          onChange={(text) => controller.enterNickname(text)}
          placeholder={user?.name || "请输入用户昵称"}
          aria-label="昵称"
          autoComplete="off"
        />
      </div>
    </PlainPage>
  );
}
