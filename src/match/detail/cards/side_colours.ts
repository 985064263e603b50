/** Of the teams as they stand on the page, from left to right or from top to bottom. */
export const firstTeamColour = "var(--brand)";
export const secondTeamColour = "var(--blue)";
