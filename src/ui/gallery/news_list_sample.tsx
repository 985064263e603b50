import { ApiResponse } from "../../core/net/api_response.ts";
import { Controller } from "../../kit/controller.ts";
import { pause } from "../../kit/pause.ts";
import { useController } from "../../kit/use_controller.tsx";
import { PlainPage } from "../bars/plain_page.tsx";
import { AppImage } from "../images/app_image.tsx";
import { LoadedPages } from "../page_states/loaded_pages.ts";
import { LoadedPagesView } from "../page_states/loaded_pages_view.tsx";
import { SkeletonView } from "../page_states/state_views.tsx";
import styles from "./news_list_sample.module.css";
import { longText } from "./sample_data.ts";

const pageSize = 15;
const lastPage = 4;

/** The second page comes at the second try only. */
class NewsListSampleController extends Controller {
  readonly news = this.own(
    new LoadedPages(
      (page) => this.fetch(page),
      () => this.notify(),
      { rowKey: (number) => number, pageSize },
    ),
  );
  private hasFailed = false;

  override onInit() {
    void this.news.load();
  }

  private async fetch(page: number): Promise<ApiResponse<number[]>> {
    await pause(800);
    if (page === 2 && !this.hasFailed) {
      this.hasFailed = true;
      return ApiResponse.failed(500, "The second page didn't come");
    }
    const length = page < lastPage ? pageSize : pageSize - 1;
    return ApiResponse.of(Array.from({ length }, (_, index) => (page - 1) * pageSize + index + 1));
  }
}

export function NewsListSample() {
  const { news } = useController(NewsListSampleController, () => new NewsListSampleController());
  return (
    <PlainPage title="资讯" background="var(--surface)" scrolls={false}>
      <LoadedPagesView of={news} loadingView={<SkeletonView kind="news" />}>
        {(number) => (
          <article className={styles.news}>
            <p>
              {number}. {longText.slice(0, 12 + ((number * 17) % 40))}
            </p>
            <AppImage src="" width={112} height={74} radius={4} />
          </article>
        )}
      </LoadedPagesView>
    </PlainPage>
  );
}
