/*
 * Shows buttons, inputs, switches, rings, tickers and carousels, several of them in more than one
 * state or size. The inputs and switches are controlled: they get a value and report a change, and
 * the state in this section decides what they show next. Submitting a form shows the current text
 * in a toast and sends nothing.
 */
import { useState } from "react";
import { pause } from "../../kit/pause.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { AgreementRow } from "../controls/agreement_row.tsx";
import { AutoScrollStrip } from "../controls/auto_scroll_strip.tsx";
import { ScrollingTickerText } from "../controls/marquee_text.tsx";
import { OutlinedButton } from "../controls/outlined_button.tsx";
import { PageDots } from "../controls/page_dots.tsx";
import { PrimaryButton } from "../controls/primary_button.tsx";
import { Spinner } from "../controls/spinner.tsx";
import { CustomSwitch } from "../controls/switch.tsx";
import { AppTextArea } from "../inputs/app_text_area.tsx";
import { AppTextInput } from "../inputs/app_text_input.tsx";
import { EntryForm } from "../inputs/entry_form.tsx";
import { Form } from "../inputs/form.tsx";
import { FormRow, InputRow } from "../inputs/input_row.tsx";
import { PercentRingView } from "../painters/percent_ring.tsx";
import { SettingsCard } from "../settings/settings_card.tsx";
import { DigitBox } from "../text/digit_box.tsx";
import { BannersSample, NoticesSample } from "./carousel_sample.tsx";
import styles from "./gallery.module.css";
import { Sample } from "./sample.tsx";
import { longText } from "./sample_data.ts";

/**
 * Kept outside the component, so the row of agreements gets the same array in each render.
 */
const agreements = [
  { title: "用户协议", url: "https://example.com/terms" },
  { title: "隐私政策", url: "https://example.com/privacy" },
];

/**
 * Gives a tap on the outlined buttons a promise that stays pending for a second. Each button has a
 * fixed isDone, so the tap doesn't turn one form into the other.
 */
const aSecond = () => pause(1_000);

export function ControlsSection() {
  // Belongs to the left switch. The right one is given false whatever happens, but its handler
  // flips this state: a tap there leaves the right switch off and moves the left one, which shows
  // that the handler was called.
  const [isOn, setIsOn] = useState(true);
  const [agreed, setAgreed] = useState(false);
  // Shared by the text input, the text area, the entry form and the name row. What is typed in one
  // appears in the others, and both submit handlers show it.
  const [text, setText] = useState("");
  // In the sample of Form the button has type submit and no handler of its own; the toast comes
  // from the form's onSubmit. The shares of a ring add up to 1, and the second ring shows the end
  // of the range, where one side has nothing. The tickers get one long text and one short enough
  // to stand still. The carousels cover two, five and a single banner, since a single one has no
  // other to move to. The dots stand alone at the end with a fixed index, on a dark ground.
  return (
    <>
      <Sample name="PrimaryButton" note="很长的文字换行">
        <div style={{ display: "grid", gap: 12 }}>
          <PrimaryButton>确认</PrimaryButton>
          <PrimaryButton>{longText}</PrimaryButton>
        </div>
      </Sample>
      <Sample name="AppTextInput">
        <AppTextInput value={text} onChange={setText} placeholder="请输入昵称" />
      </Sample>
      <Sample name="AppTextArea" note="随文字增高">
        <AppTextArea value={text} onChange={setText} placeholder="请输入内容" />
      </Sample>
      <Sample name="EntryForm">
        <EntryForm
          title="绑定手机号"
          note="请输入您要绑定的手机号"
          help="支持国际号码"
          value={text}
          onChange={setText}
          placeholder="请输入手机号"
          submitText="下一步"
          onSubmit={() => showToastMessage(text)}
        />
      </Sample>
      <Sample name="Form" note="InputRow, FormRow">
        <Form onSubmit={() => showToastMessage(text)}>
          <SettingsCard>
            <InputRow label="姓名" value={text} onChange={setText} placeholder="请输入姓名" />
            <FormRow>
              手机号<span>138****0001</span>
            </FormRow>
          </SettingsCard>
          <PrimaryButton type="submit" style={{ marginTop: 12 }}>
            提交
          </PrimaryButton>
        </Form>
      </Sample>
      <Sample name="AgreementRow">
        <AgreementRow agreements={agreements} agreed={agreed} onChange={setAgreed} />
      </Sample>
      <Sample name="CustomSwitch" note="右边的开关拒绝改变">
        <div className={styles.row}>
          <CustomSwitch label="进球提醒" value={isOn} onChanged={setIsOn} />
          <CustomSwitch label="开赛提醒" value={false} onChanged={() => setIsOn((value) => !value)} />
        </div>
      </Sample>
      <Sample name="OutlinedButton" note="等待一秒">
        <div className={styles.row}>
          <OutlinedButton label="关注" isDone={false} subject="专家" onTap={aSecond} />
          <OutlinedButton label="已关注" isDone subject="专家" onTap={aSecond} small />
        </div>
      </Sample>
      <Sample name="Spinner">
        <div className={styles.row} style={{ padding: 8, background: "#222" }}>
          <Spinner />
          <Spinner size={32} thickness={3} />
        </div>
      </Sample>
      <Sample name="PercentRingView" note="60%, 100%">
        <div className={styles.row}>
          <PercentRingView home={0.6} guest={0.4} />
          <PercentRingView home={1} guest={0} />
        </div>
      </Sample>
      <Sample name="DigitBox">
        <div className={styles.row}>
          <DigitBox>05</DigitBox>
          <DigitBox>47</DigitBox>
        </div>
      </Sample>
      <Sample name="ScrollingTickerText">
        <ScrollingTickerText text={longText} />
        <ScrollingTickerText text="放得下的文字不动" />
      </Sample>
      <Sample name="AutoScrollStrip">
        <AutoScrollStrip text={longText} />
      </Sample>
      <Sample name="Carousel" note="两张, 五张, 一张, 竖向">
        <BannersSample count={2} />
        <BannersSample count={5} />
        <BannersSample count={1} />
        <NoticesSample />
      </Sample>
      <Sample name="PageDots" height={64}>
        <div style={{ display: "grid", flex: 1, placeContent: "center", background: "#56607a" }}>
          <PageDots count={5} index={1} duration={200} />
        </div>
      </Sample>
    </>
  );
}
