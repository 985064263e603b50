import { AppImage } from "../../../ui/images/app_image.tsx";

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
          <AppImage
            src={logo}
            placeholder="assets/images/common/placeholder/placeholder_user_logo.png"
            width={diameter}
            radius={diameter / 2}
          />
        </span>
      ))}
    </span>
  );
