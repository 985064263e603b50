import { TeamLogoImage } from "../../../ui/images/logo_images.tsx";
import type { SideFacts } from "../match_facts.ts";
import styles from "./team_heading.module.css";

/** Whose numbers follow. */
export const TeamHeading = ({ team: { name, logo } }: { team: SideFacts }) => (
  <h3 className={styles.heading}>
    <TeamLogoImage src={logo} />
    {name}
  </h3>
);
