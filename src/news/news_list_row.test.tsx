import { render } from "@testing-library/react";
import { expect, test } from "vitest";
import { NewsListRow } from "./news_list_row.tsx";
import { NewsItemModel } from "./news_models.ts";

test.each([
  [{ pv: "120浏览", publisherName: " 小林 " }, "小林120阅读", 0],
  [{ pv: 7, imgs: "a.png,b.png", type: 1 }, "7阅读", 1],
  [{ imgs: "a.png", type: 3 }, "", 2],
])("a row of %j reads %j", (json, text, pictures) => {
  const item = NewsItemModel.fromJson(json);
  const { container } = render(<NewsListRow item={item} showsPublisher onTap={() => {}} />);
  expect([container.textContent, container.querySelectorAll("img").length]).toEqual([text, pictures]);
});
