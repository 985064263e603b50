/*
 * Renders one handicap block in four plan states and checks that the expert's pick is marked only
 * for a bought plan or one with a non-zero `planStatus`.
 */
import { render } from "@testing-library/react";
import { expect, test } from "vitest";
import { ExpertPlanModel, PlanPickModel } from "../models/plan_models.ts";
import { PlayBlocks } from "./play_blocks.tsx";

const pick = PlanPickModel.fromJson({
  yp: [
    {
      line: "0",
      list: [
        { i: "s", n: "主", s: 1 },
        { i: "f", n: "客" },
      ],
    },
  ],
});

test.each([
  [{ buy: true }, 1, "荐主客"],
  [{ buy: false }, 0, "主客"],
  [{ buy: false, planStatus: 0 }, 0, "主客"],
  [{ buy: false, planStatus: 2 }, 1, "荐主客"],
])("of a plan with %o, %i of the options is marked", (state, marked, text) => {
  const plan = ExpertPlanModel.fromJson({ planId: 5, ...state });
  const { container } = render(<PlayBlocks plan={plan} pick={pick} />);
  // The count tells the hidden cases apart: 荐主客 also contains 主客, so the text check alone would
  // pass with the pick showing.
  expect(container.querySelectorAll("[data-picked=true]")).toHaveLength(marked);
  expect(container.textContent).toContain(text);
});
