import { anyAsText, bool, type Infer, record, rowsOf, text, withDefault } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** An expert whom the user may want to follow. */
export const SuggestedExpert = record({
  id: anyAsText,
  name: text,
  logo: text,
  /** What speaks for the expert. */
  tag: text,
  isSelected: withDefault(bool, true),
});
export type SuggestedExpert = Infer<typeof SuggestedExpert>;

export const fetchSuggestedExperts = () =>
  AppNetwork.post("/plan/app-expert-do/expertSuggest", {
    model: rowsOf(SuggestedExpert, ({ id }) => id),
    data: {},
    encrypted: false,
    showToast: false,
  });
