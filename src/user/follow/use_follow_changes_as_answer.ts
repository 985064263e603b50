import { useEffect } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { ExpertFollows, TeamFollows } from "./follows.ts";

/** The page answers true when something was followed or left while it was open. */
export function useFollowChangesAsAnswer(): void {
  const route = useRoute();
  useEffect(() => {
    const listeners = [ExpertFollows, TeamFollows].map(({ changes }) =>
      changes.on(() => {
        route.answerWhenLeft = true;
      }),
    );
    return () => {
      for (const listener of listeners) listener.dispose();
    };
  }, [route]);
}
