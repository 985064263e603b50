import { useEffect } from "react";
import type { AnsweringRoute } from "../../core/navigation/page_opener.ts";
import { ExpertFollows, TeamFollows } from "./follows.ts";

/** The page answers true when something was followed or left while it was open. */
export function useFollowChangesAsAnswer(route: AnsweringRoute<boolean>): void {
  useEffect(() => {
    const listeners = [ExpertFollows, TeamFollows].map(({ changes }) =>
      changes.on(() => route.answerWhenLeft(true)),
    );
    return () => {
      for (const listener of listeners) listener.dispose();
    };
  }, [route]);
}
