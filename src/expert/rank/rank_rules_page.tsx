/*
 * Shows the rules of the rankings, either the text found in the app's configuration or the
 * built-in `rules`. The built-in ones appear as a heading and a paragraph for each entry, in the
 * order they are written above the component. A configured text replaces all of them at once and
 * gets no headings.
 */
import { Fragment } from "react";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import styles from "./rank_rules_page.module.css";

/** Shown unless the operator has written others. */
const rules = {
  命中榜: `1. 命中榜展示命中率高的前 50位专家，命中率=命中场次/发布场次。
2. 专家在近3天、近7天、近15天内需至少有3场、6场、10场已结束的比赛。
3. 近3天定义为今天及以前3个自然日的时间范围，近7天、近15天同理。
4. 如专家的命中率相同，则优先展示发布方案内包含比赛场次数多者。
5. 战绩统计以开赛时间为准，而非方案发布时间。`,
  回报榜: `1. 回报榜展示回报率高的前50位专家，回报率=单注奖金/单注本金*100%。计算专家在近5、近10场、近20场已结束的比赛的回报率。
2. 如专家的回报率相同，则优先展示发布方案内包含比赛场次数多者。
3. 统计战绩以的开赛时间为准，而非方案发布时间。`,
  连红榜: `1. 当前连红指的是专家当前所发布方案内连续命中比赛场次数。
2. 最高连红指的是专家历史上发布方案内最高连续命中比赛场次数。
3. 专家至少3连红方能上榜。
4. 连红数相同的专家，实行后来者居上原则。`,
  赛事榜: `1. 近150天专家发布的方案，区分赛事统计命中率和回报率。
2. 按赛事命中率取排名前50的专家。
3. 按赛事回报率取排名前50的专家。
4.每个赛事至少5场比赛方能入榜。`,
};

/** How the rankings of the experts are made. */
export function ExpertRankRulesPage() {
  // A missing resource gives undefined here. The `||` below also treats an empty text as not
  // written, where `??` would leave the page blank.
  const written = useView(Container.find(AppConfigStore)).findResource("expert_rank_rules")?.content;
  return (
    <PlainPage title="专家榜规则">
      <div className={styles.rules}>
        {written ||
          Object.entries(rules).map(([title, text]) => (
            <Fragment key={title}>
              <h2>{title}</h2>
              <p>{text}</p>
            </Fragment>
          ))}
      </div>
    </PlainPage>
  );
}
