import { createRoot } from "react-dom/client";
import type { MatchSummaryModel } from "../../../src/match/list/match_models.ts";

/** The plainest page with the matches of today: what React and the network cost by themselves. */
const reply = await fetch("/match/app-fb-do/matchAll", {
  method: "POST",
  headers: { "Content-Type": "application/json" },
  body: JSON.stringify({ d: {}, m: "" }),
});
const matches: MatchSummaryModel[] = (await reply.json()).d;

createRoot(document.getElementById("root")!).render(
  matches.map((match) => (
    <div key={match.id} data-match={match.id}>
      {match.leagueName} {match.matchTime} {match.show}
      <br />
      {match.homeName} {match.homeScore90} - {match.guestScore90} {match.guestName}
    </div>
  )),
);
