import { type ReactNode, useState } from "react";
import { showToastMessage } from "../../kit/toast.ts";
import { AppDialog, showAlertDialog } from "../dialogs/app_dialog.tsx";
import { showConfirmSheet } from "../dialogs/confirm_sheet.tsx";
import { ensurePermission } from "../dialogs/ensure_permission.tsx";
import { showOptionPicker } from "../dialogs/option_picker.tsx";
import { HtmlContentView } from "../html/html_content_view.tsx";
import { showAppDialog, showAppGeneralDialog } from "../overlay/app_overlays.tsx";
import { dismissLoadingOverlay, showLoadingOverlay } from "../overlay/loading_overlay.tsx";
import styles from "./dialogs_section.module.css";

const longText = "长文本在对话框内滚动，按钮始终可见。".repeat(60);
const rounds = Array.from({ length: 200 }, (_, round) => `第${round + 1}轮`);

const examples: Record<string, () => Promise<unknown>> = {
  一个按钮: () => showAppDialog(<AppDialog type="notice" content="您的账号已在其他设备登录" />),
  两个按钮: () =>
    showAlertDialog({ title: "上传日志", content: "是否上传当前设备日志？", confirmText: "上传" }),
  三个按钮: () =>
    showAppDialog(
      <AppDialog type="select" title="更换头像" content="请选择" selections={["拍照", "相册"]} />,
    ),
  长文本: () => showAlertDialog({ title: longText.slice(0, 60), content: longText }),
  确认卡片: () =>
    showConfirmSheet({
      title: "关注喜欢的球队",
      content: "已关注球队的近期比赛会自动添加到关注频道",
      cancelText: "我知道了",
      confirmText: "去关注",
    }),
  无标题卡片: () => showConfirmSheet({ content: "确定注销账户吗", cancelText: "取消", confirmText: "注销" }),
  长卡片: () =>
    showConfirmSheet({ title: "说明", content: longText, confirmText: "知道了", dismissible: true }),
  选项: () => showOptionPicker(["全部", "VIP会员", "礼物", "付费直播间", "红钻充值", "方案"], 1),
  很多选项: () =>
    showOptionPicker(
      Array.from({ length: 200 }, (_, round) => `第${round + 1}轮`),
      37,
    ),
  底部弹层: () =>
    showAppGeneralDialog(
      <div className={styles.sheet}>
        {rounds.slice(0, 40).map((round) => (
          <p key={round}>{round}</p>
        ))}
      </div>,
      { background: "var(--surface)", label: "底部弹层" },
    ),
  权限: () => ensurePermission("camera", "相机"),
  提示: async () => showToastMessage("已复制到剪贴板"),
  长提示: async () => showToastMessage(longText.slice(0, 120), "bottom"),
  加载中: () => showForASecond(),
  加载中带文字: () => showForASecond("撤回中..."),
};

async function showForASecond(status?: string) {
  showLoadingOverlay({ status });
  await new Promise((resolve) => setTimeout(resolve, 1500));
  dismissLoadingOverlay();
}

const html = `<h3>赛前分析</h3>
<p>主队近五场<b>四胜一平</b>，<span style="color: #e03e4e">状态火热</span>。</p>
<p><img src="/icon.svg" width="80" height="80"> <img src="/missing.png"></p>
<p><span data-url="{'path':'/expert/detail','arguments':{'id':7}}">查看专家</span>
<a href="https://example.com">网页</a> <u data-copy="slh2024">复制微信号</u></p>
<table><tr><th>球队</th><th>胜/平/负</th></tr><tr><td>主队</td><td>4/1/0</td></tr></table>
<script>alert("never")</script><p style="position: fixed; inset: 0; background: red">盖不住页面</p>`;

/** Dialogs, sheets, toasts and texts in HTML. */
export function DialogsSection(): ReactNode {
  const [answer, setAnswer] = useState("");
  return (
    <>
      <div className={styles.buttons}>
        {Object.entries(examples).map(([name, show]) => (
          <button key={name} type="button" onClick={async () => setAnswer(String(await show()))}>
            {name}
          </button>
        ))}
      </div>
      <p>上次的回答：{answer || "无"}</p>
      <HtmlContentView html={html} />
    </>
  );
}
