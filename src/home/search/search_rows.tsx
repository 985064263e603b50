import { FollowButton } from "../../account/follow/follow_button.tsx";
import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import { ExpertLive } from "../../expert/badges/live_badge.tsx";
import { OutlinedButton } from "../../ui/controls/outlined_button.tsx";
import { LivingIcon } from "../../ui/images/living_icon.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import type { ExpertServiceInfo } from "./search_api.ts";
import styles from "./search_views.module.css";

interface SearchRowProps {
  item: ExpertServiceInfo;
  keyword: string;
}

interface ExpertSearchRowProps extends SearchRowProps {
  onOpen: () => unknown;
}

export function ExpertSearchRow({ item, keyword, onOpen }: ExpertSearchRowProps) {
  const { name, logo, live, tagList, focus } = item;
  const showsTags = useShowRule(ShowRuleKey.expertRecords) && tagList.length > 0;
  return (
    <div className={styles.row}>
      <button type="button" className={styles.who} onClick={onOpen}>
        <span className={styles.avatar} data-live={live === ExpertLive.onAir}>
          <ExpertAvatarImage src={logo} diameter={40} />
        </span>
        <span className={styles.about}>
          <span className={styles.first_line}>
            <HighlightedName name={name} keyword={keyword} />
            {live === ExpertLive.announced && <span className={styles.announced}>待直播</span>}
            {live === ExpertLive.onAir && (
              <LivingIcon src="assets/images/common/live_gif.gif" width={15} alt="直播中" />
            )}
          </span>
          {showsTags && (
            <span className={styles.tags}>
              {tagList.map((tag) => (
                <span key={tag}>{tag}</span>
              ))}
            </span>
          )}
        </span>
      </button>
      <FollowButton id={item.id} recorded={focus} name={name} />
    </div>
  );
}

interface ServiceStaffSearchRowProps extends SearchRowProps {
  onBind: () => Promise<unknown>;
}

export const ServiceStaffSearchRow = ({ item, keyword, onBind }: ServiceStaffSearchRowProps) => (
  <div className={styles.row}>
    <div className={styles.who}>
      <span className={styles.avatar}>
        <ExpertAvatarImage src={item.wechatLogo} diameter={40} />
      </span>
      <HighlightedName name={item.wechatName} keyword={keyword} />
    </div>
    <OutlinedButton
      label={item.bind ? "已绑定" : "绑定"}
      isDone={item.bind}
      subject={item.wechatName}
      onTap={onBind}
    />
  </div>
);

const segmenter = new Intl.Segmenter();

/** As one sees them: an emoji is one, whatever it is made of. */
const charactersOf = (text: string): string[] =>
  Array.from(segmenter.segment(text), ({ segment }) => segment);

/** Every character that also stands in the keyword is marked, wherever it is. */
function HighlightedName({ name, keyword }: { name: string; keyword: string }) {
  const marked = new Set(charactersOf(keyword));
  return (
    <span className={styles.name}>
      {charactersOf(name).map((character, index) =>
        // biome-ignore lint/suspicious/noArrayIndexKey: a character is known by its place
        marked.has(character) ? <mark key={index}>{character}</mark> : character,
      )}
    </span>
  );
}
