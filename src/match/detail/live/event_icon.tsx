/*
 * Draws the icon of an event kind, with the kind's name as its alternative text.
 */
import { eventDrawings } from "virtual:event_drawings";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { carryDrawings } from "../../../ui/images/asset_url.ts";
import { eventIconAsset, eventKindName } from "../../list/event_kinds.ts";

// Runs once on import, so the drawings are handed over before the first EventIcon renders.
carryDrawings(eventDrawings);

interface EventIconProps {
  kind: number;
  size?: number;
}

/** A kind without a picture leaves its place empty. */
export function EventIcon({ kind, size = 14 }: EventIconProps) {
  const icon = eventIconAsset(kind);
  if (icon === "") return <span style={{ width: size, height: size }} />;
  return <AppImage src={icon} width={size} alt={eventKindName(kind)} />;
}
