import { memo } from "react";
import { isSameRecord } from "../../core/json/json_text.ts";
import type { ListedMatch } from "./match_models.ts";
import { BasketballMatchRow } from "./rows/basketball_match_row.tsx";
import { FootballMatchRow } from "./rows/football_match_row.tsx";

interface MatchRowProps {
  match: ListedMatch;
  isLast: boolean;
}

/** Every reload brings new records; only the rows of matches in which something has changed are drawn again. */
export const MatchRow = memo(
  ({ match, isLast }: MatchRowProps) =>
    "statusId" in match ? (
      <BasketballMatchRow match={match} isLast={isLast} />
    ) : (
      <FootballMatchRow match={match} isLast={isLast} />
    ),
  (before, now) => before.isLast === now.isLast && isSameRecord(before.match, now.match),
);
