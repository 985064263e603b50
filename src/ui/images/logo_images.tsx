/*
 * Wraps `AppImage` with the sizes, shapes and placeholders of avatars, logos and small icons;
 * loading and missing pictures are left to it.
 */
import type { CSSProperties } from "react";
import { AppImage } from "./app_image.tsx";

interface RoundImageProps {
  src: string;
  diameter: number;
  alt?: string;
  className?: string;
}

/**
 * A diameter of 40 gives a width of 40 and a radius of 20. Call this outside of components: a new
 * function on each render would make React mount the picture anew.
 */
const roundImage =
  (placeholder: string) =>
  ({ diameter, ...image }: RoundImageProps) => (
    <AppImage {...image} placeholder={placeholder} width={diameter} radius={diameter / 2} />
  );

export const ExpertAvatarImage = roundImage("assets/images/common/placeholder/placeholder_expert_logo.png");
export const UserAvatarImage = roundImage("assets/images/common/placeholder/placeholder_user_logo.png");
export const LeagueLogoImage = roundImage("assets/images/common/placeholder/placeholder_league_logo.png");

const teamPlaceholder = "assets/images/common/placeholder/placeholder_team_logo.png";

export const TeamLogoImage = ({ src, width = 20 }: { src: string; width?: number }) => (
  <AppImage src={src} placeholder={teamPlaceholder} width={width} fit="contain" />
);

/** A small icon that the server sends inside its reply ("data:image/png;base64,…") or names among the app's own. */
export function InlineIconImage({ source, fit }: { source: string; fit?: CSSProperties["objectFit"] }) {
  // An undefined `fit` lets the default of `AppImage` apply.
  return <AppImage src={source} width={22} fit={fit} />;
}
