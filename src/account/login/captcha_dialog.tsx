import { useRoute } from "../../kit/page_stack_view.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { DialogCard } from "../../ui/dialogs/dialog_card.tsx";
import { AppTextInput } from "../../ui/inputs/app_text_input.tsx";
import { Form } from "../../ui/inputs/form.tsx";
import { showAppDialog } from "../../ui/overlay/app_overlays.tsx";
import { CaptchaController } from "./captcha_controller.ts";
import styles from "./captcha_dialog.module.css";

/** True when the user has copied the characters of a picture, as only a person can. */
export const showCaptchaDialog = async (phone: string): Promise<boolean> =>
  (await showAppDialog(<CaptchaDialog phone={phone} />, {
    barrierDismissible: false,
    useSafeArea: false,
  })) === true;

const buttons = [
  { text: "取消", result: "cancel" },
  { text: "确定", result: "confirm" },
] as const;

function CaptchaDialog({ phone }: { phone: string }) {
  const route = useRoute();
  const controller = useController(CaptchaController, () => new CaptchaController(phone, route));
  return (
    <DialogCard
      title="安全验证"
      className={styles.card}
      buttons={buttons}
      onTap={(result) => (result === "confirm" ? controller.confirm() : route.close(false))}
      extra={
        <Form keepsKeyboard onSubmit={() => controller.confirm()}>
          <div className={styles.row}>
            <AppTextInput
              className={styles.input}
              value={controller.codeInput}
              onChange={(text) => controller.enterCode(text)}
              placeholder="请输入图中验证码"
              aria-label="图中验证码"
              autoComplete="off"
              autoCapitalize="off"
              spellCheck={false}
              autoFocus
            />
            <div
              className={styles.image}
              style={{ backgroundImage: `url("${controller.captcha.imageUrl}")` }}
              role="img"
              aria-label="验证码图片"
            />
          </div>
          <div className={styles.below}>
            {controller.showError && (
              <span className={styles.error} role="alert">
                验证码不正确
              </span>
            )}
            <button type="button" className={styles.another} onClick={() => controller.loadImage()}>
              换一张
            </button>
          </div>
        </Form>
      }
    />
  );
}
