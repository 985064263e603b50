import { useState } from "react";
import { ShowRuleKey, ShowRuleService } from "../../core/config/show_rules.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { Container } from "../../kit/container.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { useView } from "../../kit/use_controller.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { AppTextArea } from "../../ui/inputs/app_text_area.tsx";
import { SettingsCard, SettingsSwitch } from "../../ui/settings/settings_card.tsx";
import styles from "./show_rules_page.module.css";

/** For developers: tries out what the server's rules do. */
export const ShowRulesPage = () => (
  <PlainPage title="显示规则配置">
    <SettingsCard>
      {Object.values(ShowRuleKey).map((rule) => (
        <ShowRuleSettingView key={rule} rule={rule} />
      ))}
    </SettingsCard>
  </PlainPage>
);

function ShowRuleSettingView({ rule }: { rule: ShowRuleKey }) {
  const rules = useView(Container.find(ShowRuleService));
  const [isOpen, setOpen] = useState(false);
  const content = rules.contentOf(rule);
  return (
    <div className={styles.rule}>
      <SettingsSwitch
        title={`规则 ${rule}`}
        value={rules.flag(rule)}
        onChanged={(isOn) => rules.change(rule, { isOn })}
      />
      <button
        type="button"
        className={styles.content}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        Content
        <span>{content || "未设置"}</span>
        <AppImage src={`assets/images/common/arrow/arrow_${isOpen ? "up" : "down"}.png`} width={16} />
      </button>
      {isOpen && (
        <ContentEditor
          content={content}
          onSave={(text) => rules.change(rule, { content: text })}
          onClose={() => setOpen(false)}
        />
      )}
    </div>
  );
}

interface ContentEditorProps {
  content: string;
  onSave: (text: string) => Promise<void>;
  onClose: () => void;
}

function ContentEditor({ content, onSave, onClose }: ContentEditorProps) {
  const [text, setText] = useState(content);
  const [isRefused, setRefused] = useState(false);
  const save = async () => {
    const saved = text.trim();
    if (saved !== "" && !tryDecodeJsonMap(saved)) return setRefused(true);
    await onSave(saved);
    onClose();
    showToastMessage("Content 已保存");
  };
  return (
    <div className={styles.editor}>
      <AppTextArea aria-label="Content" placeholder='{"key":"value"}' value={text} onChange={setText} />
      {isRefused && <p role="alert">请输入有效的 JSON 对象</p>}
      <div className={styles.buttons}>
        <button type="button" onClick={onClose}>
          取消
        </button>
        <button type="button" onClick={save}>
          保存
        </button>
      </div>
    </div>
  );
}
