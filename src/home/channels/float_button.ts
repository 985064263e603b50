import { configItemJsonMap } from "../../core/config/config_store.ts";
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { intOr, sizeOr, trimmedText } from "../editor_values.ts";

/** A picture of the editors that leads somewhere. */
export interface FloatButtonModel {
  item: ResourceConfigItem;
  image: string;
  /** 1 in the bar, 2 over the page. */
  showType: number;
  width: number;
  height: number;
}

/** The first that can be shown. */
export const findFloatButton = (items: readonly ResourceConfigItem[]): FloatButtonModel | null =>
  items.flatMap((item) => readFloatButton(item) ?? [])[0] ?? null;

function readFloatButton(item: ResourceConfigItem): FloatButtonModel | null {
  if (item.button !== "float_button") return null;
  const content = configItemJsonMap(item);
  const image = trimmedText(content.img) || trimmedText(content.image) || item.imgUrl.trim();
  const showType = intOr(0, content.show_type ?? content.showType);
  return image !== "" && [1, 2].includes(showType)
    ? {
        item,
        image,
        showType,
        width: sizeOr(44, content.w ?? content.width),
        height: sizeOr(44, content.h ?? content.height),
      }
    : null;
}

/** Tells a button that has changed from the same one. */
export const composeItemKey = ({ item, showType, image, width, height }: FloatButtonModel): string =>
  `${item.id}_${showType}${image}${width}${height}`;
