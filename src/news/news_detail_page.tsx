import { useController } from "../kit/use_controller.tsx";
import type { NewsArguments } from "../pages/news_pages.ts";
import { CommonAppBar } from "../ui/bars/common_app_bar.tsx";
import { PlainPage } from "../ui/bars/plain_page.tsx";
import { HtmlContentView } from "../ui/html/html_content_view.tsx";
import { ScrollArea } from "../ui/lists/scroll_area.tsx";
import { LoadedView } from "../ui/page_states/loaded_view.tsx";
import { PageStateView } from "../ui/page_states/page_state_view.tsx";
import { NewsVideoView } from "../ui/video/news_video_view.tsx";
import { NewsDetailController } from "./news_detail_controller.ts";
import styles from "./news_detail_page.module.css";
import { NewsHeaderView } from "./news_header_view.tsx";
import { NewsListRow } from "./news_list_row.tsx";
import { coverOf } from "./news_models.ts";

const missingText = "内容不存在或已下架";

/** An article. */
export function ArticlePage(args: NewsArguments) {
  const page = useController(NewsDetailController, () => new NewsDetailController(args, false));
  return (
    <PlainPage title="资讯详情" scrolls={false}>
      <LoadedView of={page.detail} emptyText={missingText}>
        {(article) => (
          <article className={styles.article}>
            <NewsHeaderView item={article} onPublisherTap={() => page.openPublisher(article)} />
            <HtmlContentView html={article.content} className={styles.text} />
            {article.disclaimer !== "" && <p className={styles.disclaimer}>{article.disclaimer}</p>}
          </article>
        )}
      </LoadedView>
    </PlainPage>
  );
}

/** A video above its publisher and other videos. */
export function NewsVideoPage(args: NewsArguments) {
  const page = useController(NewsDetailController, () => new NewsDetailController(args, true));
  const { detail } = page;
  const { data: item, state } = detail;
  if (!item)
    return (
      <>
        <CommonAppBar />
        <PageStateView state={state} emptyText={missingText} onRetry={() => detail.startOver()}>
          {null}
        </PageStateView>
      </>
    );
  return (
    <div className={styles.page}>
      <NewsVideoView key={item.video} address={item.video} cover={coverOf(item)} onPlayer={page.takePlayer} />
      <ScrollArea>
        <NewsHeaderView item={item} onPublisherTap={() => page.openPublisher(item)} />
        <div className={styles.related}>
          {page.related.map((other) => (
            <NewsListRow key={other.id} item={other} onTap={() => page.openRelated(other)} />
          ))}
        </div>
      </ScrollArea>
    </div>
  );
}
