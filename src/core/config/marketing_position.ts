/** The pages that can show a marketing element, under the keys that the editors give them. */
export const MarketingPositionTag = {
  match: "/match",
  mine: "/mine",
  matchLivePage: "/matchLivePage",
  matchDataPage: "/matchDataPage",
  matchLineUpPage: "/matchLineUpPage",
  matchPlanPage: "/matchPlanPage",
  matchInfomationPage: "/matchInfomationPage",
  matchAllPage: "/matchAllPage",
  matchSchedulePage: "/matchSchedulePage",
  matchResultPage: "/matchResultPage",
  matchFocusPage: "/matchFocusPage",
  matchOngoingPage: "/matchOngoingPage",
  matchCustomPage: "/matchCustomPage",
  expertHome: "expertHome",
  plan: "plan",
  recharge: "/recharge",
} as const;
export type MarketingPositionTag = (typeof MarketingPositionTag)[keyof typeof MarketingPositionTag];
