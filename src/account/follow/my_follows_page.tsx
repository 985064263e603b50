import { useState } from "react";
import { useRouteOf } from "../../core/navigation/page_opener.ts";
import { openMyFollows } from "../../pages/account_pages.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { MyFollowedExperts } from "./my_followed_experts.tsx";
import { MyFollowedTeams } from "./my_followed_teams.tsx";
import { useFollowChangesAsAnswer } from "./use_follow_changes_as_answer.ts";

const label = { color: "var(--text)", fontSize: 16 };

/** The experts and the teams that the user follows. */
export function MyFollowsPage() {
  useFollowChangesAsAnswer(useRouteOf(openMyFollows));
  const [tabs] = useState(() => new TabController(2));
  return (
    <PlainPage
      scrolls={false}
      title={
        <AppTabBar
          controller={tabs}
          tabs={["专家", "球队"]}
          height={44}
          labelStyle={label}
          selectedLabelStyle={{ ...label, fontSize: 18, fontWeight: 600 }}
        />
      }
    >
      <TabPages controller={tabs} keep="visited">
        <MyFollowedExperts />
        <MyFollowedTeams />
      </TabPages>
    </PlainPage>
  );
}
