import { useRef } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useController, useView } from "../../kit/use_controller.tsx";
import { CloseAppBar } from "../../ui/bars/common_app_bar.tsx";
import { AppTextInput } from "../../ui/inputs/app_text_input.tsx";
import { showAppBottomSheet } from "../../ui/overlay/app_overlays.tsx";
import { useDialogTitleId } from "../../ui/overlay/overlay.tsx";
import { SmsCodeController, type SmsCodeRequest, smsCodeLength } from "./sms_code_controller.ts";
import styles from "./sms_code_page.module.css";

/** True when the code was right and has done what it was asked for. */
export const showSmsCodePage = async (request: SmsCodeRequest): Promise<boolean> =>
  (await showAppBottomSheet(<SmsCodePage request={request} />, { useSafeArea: false })) === true;

function SmsCodePage({ request }: { request: SmsCodeRequest }) {
  const route = useRoute();
  const controller = useController(SmsCodeController, () => new SmsCodeController(request, route), {
    id: "mobile_code",
  });
  return (
    <div className={styles.page}>
      <CloseAppBar onClose={() => AppRouter.stack.back()} />
      <h1 id={useDialogTitleId()} className={styles.title}>
        输入验证码
      </h1>
      <p className={styles.note}>验证码已发送：{request.phone}</p>
      <CodeField code={controller.codeInput} onChange={(text, caret) => controller.enterCode(text, caret)} />
      <ResendLine controller={controller} />
    </div>
  );
}

const places = [...Array(smsCodeLength).keys()];

/** A box for each digit; the field itself lies over them unseen, so that the phone can fill it in and a long press can paste. */
function CodeField({ code, onChange }: { code: string; onChange: (text: string, caret: number) => void }) {
  const field = useRef<HTMLInputElement>(null);
  return (
    <div className={styles.code}>
      <AppTextInput
        ref={field}
        className={styles.field}
        value={code}
        onChange={(text) => onChange(text, field.current!.selectionEnd!)}
        aria-label="验证码"
        inputMode="numeric"
        autoComplete="one-time-code"
        autoFocus
      />
      {places.map((place) => (
        <span key={place} className={styles.box} data-next={place === code.length}>
          {code[place]}
        </span>
      ))}
    </div>
  );
}

function ResendLine({ controller }: { controller: SmsCodeController }) {
  const { canResend, countdown } = useView(controller, "mobile_code_time");
  return (
    <p className={styles.resend}>
      {canResend ? (
        <>
          未收到验证码？点
          <button type="button" onClick={() => controller.send()}>
            重发验证码
          </button>
        </>
      ) : (
        `${countdown}秒后重发验证码`
      )}
    </p>
  );
}
