import { AppImage } from "../../../ui/images/app_image.tsx";

/** Why somebody is missing; nothing when `asset` is empty. */
export const AbsenceIcon = ({ asset }: { asset: string }) => asset && <AppImage src={asset} width={12} />;
