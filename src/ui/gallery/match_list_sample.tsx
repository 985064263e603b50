import { memo } from "react";
import { Controller } from "../../kit/controller.ts";
import { pause } from "../../kit/pause.ts";
import { useController } from "../../kit/use_controller.tsx";
import { PlainPage } from "../bars/plain_page.tsx";
import { TeamLogoImage } from "../images/logo_images.tsx";
import { ListRows } from "../lists/list_rows.tsx";
import { ScrollController } from "../lists/scroll_controller.ts";
import { LoadingState } from "../page_states/loading_state.ts";
import { PageStateView } from "../page_states/page_state_view.tsx";
import { SkeletonView } from "../page_states/state_views.tsx";
import { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import styles from "./match_list_sample.module.css";
import { crest, type SampleMatch, sampleMatch } from "./sample_data.ts";

const days = ["今天", "明天", "06月03日", "06月04日"];

class MatchListSampleController extends Controller {
  loadState = LoadingState.loading;
  matches = Array.from({ length: 2_000 }, (_, id) => sampleMatch(id));
  readonly scroll = new ScrollController();
  readonly refresher = new PullRefreshController({ onRefresh: () => this.load() });

  override onInit() {
    this.load();
    this.every(5_000, () => this.change());
  }

  /** The day at `index` with its matches. */
  group(index: number): SampleMatch[] {
    return this.matches.filter(({ id }) => id % days.length === index);
  }

  async load() {
    await pause(800);
    this.loadState = LoadingState.success;
    this.change();
  }

  /** Every match gets a new score; the first ones end and go to the end of the list. */
  private change() {
    const matches = this.matches.map(
      (match): SampleMatch => ({ ...match, score: [match.score[0], (match.score[1] + 1) % 6] }),
    );
    this.matches = [...matches.slice(8), ...matches.slice(0, 8)];
    this.notify();
  }
}

export function MatchListSample() {
  const controller = useController(MatchListSampleController, () => new MatchListSampleController());
  return (
    <PlainPage
      scrolls={false}
      title="比赛"
      actions={
        <button type="button" className={styles.action} onClick={() => controller.scroll.toRow(1001, 36)}>
          第 1001 场
        </button>
      }
    >
      <PageStateView
        state={controller.loadState}
        loadingView={<SkeletonView kind="match" />}
        refresher={controller.refresher}
        scroll={controller.scroll}
      >
        {days.map((day, index) => (
          <section key={day}>
            <h2 className={styles.day}>{day}</h2>
            <ListRows items={controller.group(index)} rowKey={(match) => match.id}>
              {(match) => <MatchRow match={match} />}
            </ListRows>
          </section>
        ))}
      </PageStateView>
    </PlainPage>
  );
}

const MatchRow = memo(({ match }: { match: SampleMatch }) => (
  <div className={styles.match} data-match={match.id}>
    <p>
      <span>{match.league}</span>
      {match.time}
    </p>
    <div className={styles.teams}>
      <span>{match.home}</span>
      <TeamLogoImage src={crest} />
      <b data-playing={match.isPlaying}>{match.score.join(" - ")}</b>
      <TeamLogoImage src="" />
      <span>{match.away}</span>
    </div>
  </div>
));
