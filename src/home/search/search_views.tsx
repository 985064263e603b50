import { openExpert } from "../../pages/expert_pages.ts";
import { type ContactGroupModel, GroupType } from "./search_api.ts";
import type { SearchController } from "./search_controller.ts";
import { ExpertSearchRow, ServiceStaffSearchRow } from "./search_rows.tsx";
import styles from "./search_views.module.css";

interface SearchResultGroupViewProps {
  group: ContactGroupModel;
  search: SearchController;
}

const titles: Record<number, string> = { [GroupType.experts]: "专家", [GroupType.staff]: "专属客服" };

/** Results of one kind, below a title that stays in sight. */
export function SearchResultGroupView({ group: { type, list }, search }: SearchResultGroupViewProps) {
  const { keyword } = search;
  return (
    <section className={styles.group}>
      <h2 className={styles.title}>{titles[type]}</h2>
      <div className={styles.card}>
        {list.map((item, index) => {
          const key = `${item.id}_${index}`;
          return type === GroupType.staff ? (
            <ServiceStaffSearchRow key={key} item={item} keyword={keyword} onBind={() => search.bind(item)} />
          ) : (
            <ExpertSearchRow
              key={key}
              item={item}
              keyword={keyword}
              onFollow={() => search.toggleFollow(item)}
              onOpen={() => item.id !== "" && openExpert({ expertId: item.id })}
            />
          );
        })}
      </div>
    </section>
  );
}
