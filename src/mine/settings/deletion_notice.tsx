/*
 * Lays out the warning, the consequences, the preparations and the remaining liabilities that a
 * user should read before deleting the account. The middle two sections come from data, the rest
 * stands in the markup.
 */
import styles from "./account_deletion_page.module.css";

/**
 * Each item pairs a bold lead with its explanation. Titles and leads are React keys, so they must
 * differ among their neighbours. The numbering is part of the text: another section here means
 * renumbering 三 in the markup.
 */
const lists = [
  {
    title: "一、注销影响",
    items: [
      ["账号永久失效", "注销后账号将无法登录，所有登录尝试均会被系统拒绝。"],
      ["数据彻底清除", "包含账号资料、付费阅读内容、购买记录、交易明细等所有数据将永久删除，无法恢复。"],
      ["权益自动放弃", "账号内钻、卡券等虚拟资产，以及其他虚拟权益将全部失效，注销后无法主张恢复。"],
    ],
  },
  {
    title: "二、注销前准备",
    items: [
      ["处理虚拟资产", "请提前使用或清空 “我的账户” 内红钻、卡券等所有虚拟资产，避免造成损失。"],
      ["备份重要数据", "确认已保存或下载所有需要保留的付费内容、交易记录等信息，注销后相关数据将不可找回。"],
      ["放弃账号权益", "注销即视为自愿放弃账号相关的所有权益，包括但不限于会员特权、专属服务等。"],
    ],
  },
] as const;

/** What a user loses with the account. */
export const DeletionNotice = () => (
  <article className={styles.notice}>
    <p className={styles.warning}>
      <strong>重要提示</strong>
      ：账号注销为不可逆操作，将永久删除账号及所有关联数据。请务必谨慎操作，注销前请仔细阅读以下说明，避免造成财产损失或权益丧失。
    </p>
    {lists.map(({ title, items }) => (
      <section key={title}>
        <h2>{title}</h2>
        <ul>
          {items.map(([lead, text]) => (
            <li key={lead}>
              <strong>{lead}</strong>：{text}
            </li>
          ))}
        </ul>
      </section>
    ))}
    <h2>三、责任说明</h2>
    <p>
      账号注销后，注销前因账号产生的所有行为及相关责任义务，仍需依据法律法规及平台协议承担，不会因注销而免除或减轻。
    </p>
    <p>请确认已充分理解上述内容，谨慎决定是否注销账号。如有疑问，请联系平台客服咨询。</p>
  </article>
);
