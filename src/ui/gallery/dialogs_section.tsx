/*
 * Offers a button for each way to open a dialog, sheet, toast, overlay or preview, and writes the
 * result beside the opener's name. A table maps each opener to its labelled variants; the section
 * turns each entry into a sample, and a tap calls the variant, waits for its promise and shows the
 * value. The HTML view at the end stands apart from the table, because it is drawn in place and
 * answers nothing.
 */
import { useState } from "react";
import { pause } from "../../kit/pause.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { PrimaryButton } from "../controls/primary_button.tsx";
import { openDebugWebUrl } from "../devtools/debug_url_dialog.tsx";
import { AppDialog, showAlertDialog } from "../dialogs/app_dialog.tsx";
import { showConfirmSheet } from "../dialogs/confirm_sheet.tsx";
import { ensurePermission } from "../dialogs/ensure_permission.tsx";
import { showOptionPicker } from "../dialogs/option_picker.tsx";
import { HtmlContentView } from "../html/html_content_view.tsx";
import { showCachedImagePreview } from "../images/cached_image_preview.tsx";
import { showAppBottomSheet, showAppDialog, showAppGeneralDialog } from "../overlay/app_overlays.tsx";
import {
  dismissLoadingOverlay,
  type LoadingOverlayOptions,
  showLoadingOverlay,
} from "../overlay/loading_overlay.tsx";
import styles from "./dialogs_section.module.css";
import { Sample } from "./sample.tsx";

/**
 * 18 characters repeated 60 times, 1080 in all. The variants cut shorter pieces from it for
 * titles, buttons and the toast.
 */
const longText = "长文本在对话框内滚动，按钮始终可见。".repeat(60);
const rounds = Array.from({ length: 200 }, (_, round) => `第${round + 1}轮`);

/** Higher than the room above a keyboard. */
const TallForm = () => (
  <div className={styles.form}>
    <input aria-label="姓名" placeholder="姓名" />
    <PrimaryButton onClick={() => showToastMessage("已提交")}>提交</PrimaryButton>
  </div>
);

/**
 * The outer key becomes the name of the sample and the inner key the label of a button, both in
 * the order written here. The values are functions, so nothing opens before a tap. To add a case,
 * add an entry that returns a promise.
 */
const examples: Record<string, Record<string, () => Promise<unknown>>> = {
  showAlertDialog: {
    有标题: () =>
      showAlertDialog({ title: "上传日志", content: "是否上传当前设备日志？", confirmText: "上传" }),
    无标题: () => showAlertDialog({ content: "余额不足，请充值", confirmText: "前往充值" }),
    // Title, content and button are all overlong at once, so each has to cope while the others
    // take up room too.
    长文本: () =>
      showAlertDialog({
        title: longText.slice(0, 60),
        content: longText,
        confirmText: longText.slice(0, 40),
      }),
  },
  AppDialog: {
    一个按钮: () => showAppDialog(<AppDialog type="notice" content="您的账号已在其他设备登录" />),
    三个按钮: () =>
      showAppDialog(
        <AppDialog type="select" title="更换头像" content="请选择" selections={["拍照", "相册"]} />,
      ),
  },
  showConfirmSheet: {
    有标题: () =>
      showConfirmSheet({
        title: "关注喜欢的球队",
        content: "已关注球队的近期比赛会自动添加到关注频道",
        cancelText: "我知道了",
        confirmText: "去关注",
      }),
    无标题: () => showConfirmSheet({ content: "确定注销账户吗", cancelText: "取消", confirmText: "注销" }),
    长文本: () =>
      showConfirmSheet({ title: "说明", content: longText, confirmText: "知道了", dismissible: true }),
  },
  showOptionPicker: {
    几个选项: () => showOptionPicker(["全部", "VIP会员", "礼物", "付费直播间"], 1),
    // 200 entries, many more than fit on a screen, against the four of the other variant.
    很多选项: () => showOptionPicker(rounds, 37),
  },
  showAppDialog: {
    自己的内容: () => showAppDialog(<div className={styles.own}>在屏幕中间</div>, { label: "中间" }),
  },
  showAppBottomSheet: {
    自己的内容: () => showAppBottomSheet(<div className={styles.own}>在屏幕下方</div>, { label: "下方" }),
    下方的表单: () => showAppBottomSheet(<TallForm />, { label: "表单" }),
  },
  showAppGeneralDialog: {
    可以拖下去: () =>
      showAppGeneralDialog(
        <div className={styles.sheet}>
          {rounds.slice(0, 40).map((round) => (
            <p key={round}>{round}</p>
          ))}
        </div>,
        { background: "var(--surface)", label: "轮次" },
      ),
    // The same form as in the bottom sheet, here in a dialog that can be dragged, so that typing
    // and dragging meet.
    拖得动的表单: () => showAppGeneralDialog(<TallForm />, { label: "表单" }),
  },
  showToastMessage: {
    // The async function turns the call into a promise, which the type of the table asks for.
    短: async () => showToastMessage("已复制到剪贴板"),
    "长, 在下方": async () => showToastMessage(longText.slice(0, 120), "bottom"),
  },
  showLoadingOverlay: {
    // showLoadingFor returns no value, so the note reads "回答: undefined" once the overlay has been
    // dismissed.
    无文字: () => showLoadingFor(1_000),
    有文字: () => showLoadingFor(1_000, { status: "撤回中..." }),
    // Lasts three seconds instead of one, which leaves time to try touching the page behind the
    // mask.
    不能触摸: () => showLoadingFor(3_000, { status: "支付中", mask: "rgb(0 0 0 / 20%)" }),
  },
  ensurePermission: { 相机: () => ensurePermission("camera", "相机") },
  showCachedImagePreview: { 图片: () => showCachedImagePreview("/icon_512.png") },
  openDebugWebUrl: { 打开网页: openDebugWebUrl },
};

/**
 * Resolves only after the dismissal, so the answer appears when the overlay has been told to go.
 * The dismissal names no particular overlay; the two calls belong together as a pair.
 */
async function showLoadingFor(ms: number, options?: LoadingOverlayOptions) {
  showLoadingOverlay(options);
  await pause(ms);
  dismissLoadingOverlay();
}

/**
 * Covers styled text, an image that loads beside one that fails, a link, a table, and elements
 * that carry their action in data attributes. The value of data-url uses single quotes inside
 * because double quotes enclose the attribute, so it isn't strict JSON. The last line tests what
 * must have no effect: an alert, or a paragraph spread over the whole page, would show that the
 * view had let it through.
 */
const html = `<h3>赛前分析</h3>
<p>主队近五场<b>四胜一平</b>，<span style="color: #e03e4e">状态火热</span>。</p>
<p><img src="/icon.svg" width="80" height="80"> <img src="/missing.png"></p>
<p><span data-url="{'path':'/expert/detail','arguments':{'id':7}}">查看专家</span>
<a href="https://example.com">网页</a> <u data-copy="slh2024">复制微信号</u></p>
<table><tr><th>球队</th><th>胜/平/负</th></tr><tr><td>主队</td><td>4/1/0</td></tr></table>
<script>alert("never")</script><p style="position: fixed; inset: 0; background: #fde8ea">盖不住页面</p>`;

export const DialogsSection = () => (
  <>
    {Object.entries(examples).map(([name, variants]) => (
      <OpenerSample key={name} name={name} variants={variants} />
    ))}
    <Sample name="HtmlContentView">
      <HtmlContentView html={html} />
    </Sample>
  </>
);

/** Buttons that open something, and what it answered. */
function OpenerSample({
  name,
  variants,
}: {
  name: string;
  variants: Record<string, () => Promise<unknown>>;
}) {
  // One note for all variants of an opener: a later answer replaces the earlier one. It is set
  // only when the promise is fulfilled, so until then the previous answer stays.
  const [answer, setAnswer] = useState("");
  return (
    <Sample name={name} note={answer}>
      <div className={styles.buttons}>
        {Object.entries(variants).map(([variant, open]) => (
          <button key={variant} type="button" onClick={async () => setAnswer(`回答: ${await open()}`)}>
            {variant}
          </button>
        ))}
      </div>
    </Sample>
  );
}
