import { useState } from "react";
import { showToastMessage } from "../../kit/toast.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { LoadingState } from "../page_states/loading_state.ts";
import { PageStateView } from "../page_states/page_state_view.tsx";
import {
  LoginRequiredView,
  PageEmptyView,
  type SkeletonLoadingType,
  SkeletonView,
  skeletonImages,
} from "../page_states/state_views.tsx";
import { AppTabBar } from "../tabs/app_tab_bar.tsx";
import { TabController } from "../tabs/tab_controller.ts";
import { Sample } from "./sample.tsx";

const states = Object.values(LoadingState);
const skeletons = Object.keys(skeletonImages) as SkeletonLoadingType[];

export function StatesSection() {
  const [stateTabs] = useState(() => new TabController(states.length));
  const [skeletonTabs] = useState(() => new TabController(skeletons.length));
  const state = states[useEmitter(stateTabs.changes, () => stateTabs.index)]!;
  const skeleton = skeletons[useEmitter(skeletonTabs.changes, () => skeletonTabs.index)];
  return (
    <>
      <Sample name="PageStateView" note="LoadingState" height={420}>
        <AppTabBar controller={stateTabs} tabs={states} align="fill" />
        <PageStateView state={state} emptyTopSpacing={60} onRetry={() => showToastMessage("重新加载")}>
          <p style={{ padding: 12 }}>已加载的内容</p>
        </PageStateView>
      </Sample>
      <Sample name="PageEmptyView" note="compact">
        <PageEmptyView compact text="暂无直播" />
      </Sample>
      <Sample name="LoginRequiredView" height={340}>
        <LoginRequiredView onLoggedIn={() => showToastMessage("已登录")} />
      </Sample>
      <Sample name="SkeletonView" height={440}>
        <AppTabBar controller={skeletonTabs} tabs={skeletons} />
        <SkeletonView kind={skeleton} />
      </Sample>
    </>
  );
}
