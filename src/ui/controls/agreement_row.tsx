import { Fragment } from "react";
import { openWebPage } from "../../pages/web_pages.ts";
import { assetUrl } from "../images/asset_url.ts";
import styles from "./agreement_row.module.css";

interface Agreement {
  title: string;
  url: string;
}

interface AgreementRowProps {
  agreements: readonly Agreement[];
  agreed: boolean;
  onChange: (agreed: boolean) => void;
}

/** A box to tick beside the texts that the user has to agree to. */
export function AgreementRow({ agreements, agreed, onChange }: AgreementRowProps) {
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
        <AgreementLinks agreements={agreements} />
      </span>
    </div>
  );
}

export const AgreementLinks = ({ agreements }: Pick<AgreementRowProps, "agreements">) => (
  <>
    我已阅读并同意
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
