import { AppImage } from "../ui/images/app_image.tsx";
import { isTeamName } from "./team_names.ts";

interface TeamLogoProps {
  name: string;
  logo: string;
  width: number;
  height?: number;
}

/** The logo of a team in a tree; a question mark while nobody knows which team it will be. */
export const TeamLogo = ({ name, logo, width, height = width }: TeamLogoProps) => (
  <AppImage
    src={isTeamName(name) ? logo : ""}
    placeholder="assets/images/match/data/data_unknown.png"
    width={width}
    height={height}
    fit="contain"
  />
);
