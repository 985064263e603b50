import { parseIntOrZero } from "../core/json/schema.ts";
import { idText, pageOpener } from "../core/navigation/page_opener.ts";

/** A conversation with a customer service, such as that of an expert. */
export const openServiceChat = pageOpener("/messageCenter/detail", (jump) => ({
  serviceId: parseIntOrZero(jump.serviceId),
  serviceName: idText(jump.serviceName),
  serviceLogo: idText(jump.serviceLogo),
  /** Where the user came from, such as "expertPlan", and the id of what he was looking at. */
  from: idText(jump.from),
  sourceData: idText(jump.sourceData),
}));
