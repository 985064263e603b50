import { useState } from "react";
import { showToastMessage } from "../../kit/toast.ts";
import { CloseAppBar, CommonAppBar, TransparentAppBar } from "../bars/common_app_bar.tsx";
import { AppTextInput } from "../inputs/app_text_input.tsx";
import { Sample } from "./sample.tsx";
import { longText } from "./sample_data.ts";

export function BarsSection() {
  const [text, setText] = useState("");
  return (
    <>
      <Sample name="CommonAppBar" height={45}>
        <CommonAppBar title="专家主页" />
      </Sample>
      <Sample name="CommonAppBar" note="actions, 很长的标题" height={45}>
        <CommonAppBar
          title={longText}
          actions={
            <button type="button" style={{ padding: "0 12px" }}>
              全部已读
            </button>
          }
        />
      </Sample>
      <Sample name="TransparentAppBar" height={120}>
        <TransparentAppBar />
        <div style={{ flex: 1, background: "linear-gradient(160deg, #3d4a6b, #a33848)" }} />
      </Sample>
      <Sample name="CloseAppBar" height={45}>
        <CloseAppBar onClose={() => showToastMessage("关闭")} />
      </Sample>
      <Sample name="AppTextInput">
        <AppTextInput value={text} onChange={setText} placeholder="请输入昵称" />
      </Sample>
    </>
  );
}
