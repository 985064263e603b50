import { useState } from "react";
import { KeptCurrent } from "../../../ui/kept_current.ts";
import { useKeptCurrent } from "../../../ui/use_kept_current.ts";
import type { MatchAiController } from "./match_ai_controller.ts";

/**
 * Gives the ref for a part of the page that shows what is sold about the match: another page or phone may have unlocked
 * it, and after the match it is open to everybody.
 */
export function useCurrentAi({ modules }: MatchAiController) {
  const [current] = useState(
    () => new KeptCurrent(() => modules.data && modules.load(), { freshMs: 0 }), // several parts share these modules
  );
  return useKeptCurrent(current);
}
