/*
 * Lists the statistics of a football match group by group as compared bars. The groups are first
 * cut down to what comparableStats lets through, and those left empty are dropped, so no heading
 * stands alone.
 */
import { parseIntOrZero } from "../../../core/json/schema.ts";
import type { Loaded } from "../../../ui/page_states/loaded.ts";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { stateOfParts } from "../../../ui/page_states/state_of_parts.ts";
import { ComparedBars } from "../cards/compared_bars.tsx";
import type { TechnicResult, TechnicStatModel } from "./football_live_models.ts";
import styles from "./football_technic_list.module.css";
import { NothingYet } from "./nothing_yet.tsx";
import { comparableStats, homeShareOf } from "./technic_shares.ts";

/** All statistics of the match, in groups. */
export function FootballTechnicStatsView({ technic }: { technic: Loaded<TechnicResult> }) {
  const groups = (technic.data?.technicDetail ?? [])
    .map(({ title, technicDetail }) => ({ title, stats: comparableStats(technicDetail) }))
    .filter(({ stats }) => stats.length > 0);
  // stateOfParts is told whether any group is left, not whether data came, so a result with
  // nothing comparable doesn't pass for content.
  return (
    <PageStateView
      state={stateOfParts([technic], groups.length > 0)}
      emptyView={<NothingYet />}
      onRetry={() => technic.startOver()}
    >
      <div>
        {groups.map(({ title, stats }) => (
          <section key={title} className={styles.group}>
            <h3>{title}</h3>
            {stats.map((stat) => (
              <StatRow key={stat.technicCn} stat={stat} />
            ))}
          </section>
        ))}
      </div>
    </PageStateView>
  );
}

function StatRow({ stat }: { stat: TechnicStatModel }) {
  const { homeData, guestData, technicCn } = stat;
  // Parsed only to see who leads; at 5 to 5 both sides do, as each comparison includes equality.
  // The texts are shown as they came.
  const [home, guest] = [homeData, guestData].map(parseIntOrZero) as [number, number];
  const share = homeShareOf(stat);
  return (
    <ComparedBars
      name={technicCn}
      left={{ text: homeData, share, leads: home >= guest }}
      right={{ text: guestData, share: 1 - share, leads: guest >= home }}
    />
  );
}
