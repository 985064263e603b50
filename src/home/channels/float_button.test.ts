/*
 * Checks which entries `findFloatButton` takes for a button, and which values it falls back to.
 */
import { expect, test } from "vitest";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { findFloatButton } from "./float_button.ts";

// In the second row the empty `img` gives way to `imgUrl`, and a width of "0" to 44, since sizes
// must be above 0.
test.each([
  [{ image: " /a.png ", show_type: "2" }, ["/a.png", 2, 44, 44]],
  [{ img: "", showType: 1, w: "0", height: "60.5" }, ["/item.gif", 1, 44, 60.5]],
  [{ img: "/a.png", show_type: 3 }, null],
  [{ img: "/a.png" }, null],
])("the button %j is %j", (content, expected) => {
  const item = { button: "float_button", imgUrl: "/item.gif", content: JSON.stringify(content) };
  const button = findFloatButton([ResourceConfigItem.create(item)]);
  expect(button && [button.image, button.showType, button.width, button.height]).toEqual(expected);
});
