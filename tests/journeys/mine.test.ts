/*
 * Changes a member's profile and settings through the pages and checks that the change is seen
 * where it should be. The first test signs in, uploads a picture and renames the member; the
 * second turns switches, cuts the network and reloads the page. Each begins with a reset backend,
 * so names and switches don't carry over.
 */
import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { demo, openApp } from "./app.ts";
import { onTop, see, seeOnTop, signIn, tap, tapRow, write } from "./steps.ts";

beforeEach(() => demo("reset"));

/** A switch that shows this; it may still be on its way there. */
const seeSwitch = (page: Page, name: string, isOn: boolean) =>
  onTop(page).getByRole("switch", { name, exact: true, checked: isOn }).waitFor();

test("a member's new name and picture show everywhere at once, and an expert has a menu of his own", async () => {
  const page = await openApp();
  await tap(page, "我的");
  await seeOnTop(page, "成为专家");
  await signIn(page, "13800000003");
  await tapRow(page, "发布方案");
  await page.frameLocator("iframe").getByLabel("方案内容").waitFor();
  await tap(page, "关闭");
  await tap(page, "头像");
  await tapRow(page, "头像");
  // Waits for the file chooser before the tap that opens it, or the event could be missed.
  const choosing = page.waitForEvent("filechooser");
  await tap(page, "手机相册选择");
  const picture = await page.screenshot();
  await (await choosing).setFiles({ name: "me.png", mimeType: "image/png", buffer: picture });
  await see(page, "修改成功");
  await tapRow(page, "昵称");
  // The space makes this name break the rules. The page stays open, so a proper one can be written
  // next.
  await write(page, "昵称", "北城 球评");
  await tap(page, "完成");
  await see(page, "昵称不符合规则");
  await write(page, "昵称", "南城球评");
  await tap(page, "完成");
  await seeOnTop(page, "南城球评");
  await page.goBack();
  await seeOnTop(page, "南城球评");
  const avatar = onTop(page).getByRole("button", { name: "头像", exact: true }).locator("img");
  await expect.poll(() => avatar.getAttribute("src")).toContain("/uploads/");
});

test("settings outlast a restart, and one that the server didn't hear of goes back", async () => {
  const page = await openApp("", { permissions: ["notifications"] });
  await tap(page, "我的");
  await tap(page, "设置");
  await tapRow(page, "视频设置");
  await onTop(page).getByText("App内自动小窗播放").tap();
  await seeSwitch(page, "App内自动小窗播放", false);
  await page.goBack();
  await tapRow(page, "通知设置");
  await onTop(page).getByRole("switch", { name: "消息中心系统消息" }).tap();
  // The tap was on 消息中心系统消息, yet this switch goes off with it.
  await seeSwitch(page, "优惠券到期", false);
  await page.context().setOffline(true);
  await onTop(page).getByText("专家开播", { exact: true }).tap();
  await see(page, "设置失败，请稍后重试");
  // Offline the change can't be saved, so the switch has to return to on.
  await seeSwitch(page, "专家开播", true);
  await page.context().setOffline(false);

  // Starts the app afresh, so what the switches show now must come from what was kept.
  await page.reload();
  await tap(page, "我的");
  await tap(page, "设置");
  await tapRow(page, "视频设置");
  await seeSwitch(page, "App内自动小窗播放", false);
  await page.goBack();
  await tapRow(page, "通知设置");
  await seeSwitch(page, "优惠券到期", false);
  await seeSwitch(page, "应用内消息提醒", true);
});
