import { openExpert } from "../../pages/expert_pages.ts";
import { ListRows } from "../../ui/lists/list_rows.tsx";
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
        <ListRows items={list} rowKey={({ id, name, wechatName }) => `${id}_${name}${wechatName}`}>
          {(item) =>
            type === GroupType.staff ? (
              <ServiceStaffSearchRow item={item} keyword={keyword} onBind={() => search.bind(item)} />
            ) : (
              <ExpertSearchRow
                item={item}
                keyword={keyword}
                onOpen={() => item.id !== "" && openExpert({ expertId: item.id })}
              />
            )
          }
        </ListRows>
      </div>
    </section>
  );
}
