import { TeamLogoImage } from "../../../ui/images/logo_images.tsx";
import type { SideFacts } from "../match_facts.ts";
import styles from "./teams_row.module.css";

/** Names both teams above what is told of them side by side. */
export const TeamsRow = ({ sides: [left, right] }: { sides: readonly [SideFacts, SideFacts] }) => (
  <div className={styles.teams}>
    <TeamLogoImage src={left.logo} />
    <b>{left.name}</b>
    <b>{right.name}</b>
    <TeamLogoImage src={right.logo} />
  </div>
);
