import { Controller } from "../../kit/controller.ts";
import { useController } from "../../kit/use_controller.tsx";
import { CommonAppBar } from "../bars/common_app_bar.tsx";
import { AppImage } from "../images/app_image.tsx";
import { ListRows } from "../lists/list_rows.tsx";
import { LoadingState } from "../page_states/loading_state.ts";
import { PageStateView } from "../page_states/page_state_view.tsx";
import { SkeletonView } from "../page_states/state_views.tsx";
import { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import styles from "./news_list_sample.module.css";
import { longText } from "./sample_data.ts";

const pageSize = 15;
const lastPage = 4;

/** The second page comes at the second try only. */
class NewsListSampleController extends Controller {
  loadState = LoadingState.loading;
  news: number[] = [];
  readonly refresher = new PullRefreshController({
    onRefresh: () => this.load(1),
    onLoadMore: () => this.load(this.news.length / pageSize + 1),
  });
  private readonly loads = this.latest();
  private hasFailed = false;

  override onInit() {
    this.load(1);
  }

  async load(page: number) {
    const rows = await this.loads.run(() => this.fetch(page));
    if (!rows) return;
    this.news = page === 1 ? rows : [...this.news, ...rows];
    this.loadState = LoadingState.success;
    if (page === lastPage) this.refresher.setFooter("noMore");
    this.notify("news_list_sample");
  }

  private async fetch(page: number): Promise<number[]> {
    await new Promise((resolve) => setTimeout(resolve, 800));
    if (page === 2 && !this.hasFailed) {
      this.hasFailed = true;
      throw new Error("The second page didn't come");
    }
    return Array.from({ length: pageSize }, (_, index) => (page - 1) * pageSize + index + 1);
  }
}

export function NewsListSample() {
  const controller = useController(NewsListSampleController, () => new NewsListSampleController());
  return (
    <div className={styles.page}>
      <CommonAppBar title="资讯" />
      <PageStateView
        state={controller.loadState}
        loadingView={<SkeletonView kind="news" />}
        refresher={controller.refresher}
      >
        <ListRows items={controller.news} rowKey={(number) => number}>
          {(number) => (
            <article className={styles.news}>
              <p>
                {number}. {longText.slice(0, 12 + ((number * 17) % 40))}
              </p>
              <AppImage src="" width={112} height={74} radius={4} />
            </article>
          )}
        </ListRows>
      </PageStateView>
    </div>
  );
}
