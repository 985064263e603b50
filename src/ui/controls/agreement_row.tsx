import { Fragment } from "react";
import { openWebPage } from "../../pages/web_pages.ts";
import { assetUrl } from "../images/asset_url.ts";
import styles from "./agreement_row.module.css";

interface Agreement {
  title: string;
  url: string;
}

interface AgreementLinksProps {
  agreements: readonly Agreement[];
  /** What the user does by going on. */
  lead?: string;
}

interface AgreementRowProps extends AgreementLinksProps {
  agreed: boolean;
  onChange: (agreed: boolean) => void;
}

/** A box to tick beside the texts that the user has to agree to. */
export function AgreementRow({ agreed, onChange, ...links }: AgreementRowProps) {
  const icon = agreed ? "check_circle_selected" : "check_circle_unselected";
  return (
    <div className={styles.row}>
      <input
        type="checkbox"
        aria-label="同意协议"
        className={styles.tick}
        style={{ backgroundImage: `url("${assetUrl(`assets/images/common/account/${icon}.png`)}")` }}
        checked={agreed}
        onChange={() => onChange(!agreed)}
      />
      <span>
        <AgreementLinks {...links} />
      </span>
    </div>
  );
}

export const AgreementLinks = ({ agreements, lead = "我已阅读并同意" }: AgreementLinksProps) => (
  <>
    {lead}
    {agreements.map(({ title, url }, index) => (
      <Fragment key={url}>
        {index > 0 && "和"}
        <button type="button" className={styles.link} onClick={() => openWebPage({ url, title })}>
          《{title}》
        </button>
      </Fragment>
    ))}
  </>
);
