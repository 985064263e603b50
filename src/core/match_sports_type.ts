/** The sports of the app, with the codes that requests send. */
export const MatchSportsType = { football: 1, basketball: 2 } as const;
export type MatchSportsType = (typeof MatchSportsType)[keyof typeof MatchSportsType];
