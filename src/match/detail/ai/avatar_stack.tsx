import { UserAvatarImage } from "../../../ui/images/logo_images.tsx";

interface AvatarStackProps {
  logos: readonly string[];
  diameter: number;
}

/** From one picture to the next. */
const step = 20;

/** Some of many people: their pictures, each half behind the next. */
export const AvatarStack = ({ logos, diameter }: AvatarStackProps) =>
  logos.length > 0 && (
    <span
      style={{
        position: "relative",
        flex: "none",
        display: "flex",
        width: diameter + step * (logos.length - 1),
      }}
    >
      {logos.map((logo, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two may look the same
        <span key={index} style={{ width: step }}>
          <UserAvatarImage src={logo} diameter={diameter} />
        </span>
      ))}
    </span>
  );
