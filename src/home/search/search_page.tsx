import { useRef } from "react";
import { useController } from "../../kit/use_controller.tsx";
import { BackArrowButton } from "../../ui/bars/back_arrow_button.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { AppTextInput } from "../../ui/inputs/app_text_input.tsx";
import { Form } from "../../ui/inputs/form.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import { SearchController } from "./search_controller.ts";
import styles from "./search_page.module.css";
import { SearchResultGroupView } from "./search_views.tsx";

/** Finds experts and service staff by their names. */
export function SearchPage() {
  const search = useController(SearchController, () => new SearchController());
  return (
    <div className={styles.page}>
      <header className={styles.bar}>
        <BackArrowButton tint="var(--text)" />
        <SearchInputBar search={search} />
        <button type="button" className={styles.submit} onClick={() => search.submit()}>
          搜索
        </button>
      </header>
      <CurrentPart of={[search.results]} isLive={false}>
        <LoadedView of={search.results} scroll={search.scroll} emptyText="没有搜索到相关信息">
          {(groups) =>
            groups.map((group, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: several groups may be of one type
              <SearchResultGroupView key={index} group={group} search={search} />
            ))
          }
        </LoadedView>
      </CurrentPart>
    </div>
  );
}

function SearchInputBar({ search }: { search: SearchController }) {
  const input = useRef<HTMLInputElement>(null);
  const clear = () => {
    search.enterText("");
    input.current!.focus();
  };
  return (
    <Form className={styles.field} onSubmit={() => search.submit()}>
      <AppImage src="assets/images/common/search_icon.png" width={16} />
      <AppTextInput
        ref={input}
        value={search.text}
        placeholder="搜索专家"
        aria-label="搜索专家"
        enterKeyHint="search"
        autoComplete="off"
        autoFocus
        onChange={(text) => search.enterText(text)}
        onCompositionStart={() => search.setComposing(true)}
        onCompositionEnd={() => search.setComposing(false)}
      />
      {search.text !== "" && (
        <button type="button" aria-label="清空" className={styles.clear} onClick={clear}>
          <AppImage src="assets/images/common/account/textfield_clear.png" width={16} />
        </button>
      )}
    </Form>
  );
}
