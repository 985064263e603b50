import { useRoute } from "../../kit/page_stack_view.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { EntryForm } from "../../ui/inputs/entry_form.tsx";
import { BindExpertCodeController } from "./bind_expert_code_controller.ts";
import styles from "./bind_expert_code_page.module.css";

/** A step after the first login, which may be skipped; or a page of the profile. */
export function BindExpertCodePage({ fromProfile }: { fromProfile: boolean }) {
  const route = useRoute();
  const controller = useController(BindExpertCodeController, () => new BindExpertCodeController(route));
  return (
    <PlainPage
      title={fromProfile && "邀请码"}
      background={fromProfile ? undefined : "var(--surface)"}
      className={fromProfile ? styles.from_profile : styles.first_step}
    >
      <EntryForm
        title={fromProfile ? undefined : "输入邀请码"}
        note={fromProfile ? undefined : "领取专享福利"}
        submitText="确定"
        onSubmit={() => controller.submit()}
        value={controller.codeInput}
        onChange={(text) => controller.enterCode(text)}
        placeholder="请输入邀请码"
        aria-label="邀请码"
        autoComplete="off"
        autoCapitalize="off"
      />
      {!fromProfile && (
        <button type="button" className={styles.skip} onClick={() => route.close()}>
          跳过
        </button>
      )}
    </PlainPage>
  );
}
