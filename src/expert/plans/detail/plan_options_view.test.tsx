import { render } from "@testing-library/react";
import { expect, test } from "vitest";
import { ShowRuleKey, ShowRuleService } from "../../../core/config/show_rules.ts";
import { Container } from "../../../kit/container.ts";
import { ExpertPlanModel } from "../models/plan_models.ts";
import { PlanOptionsView } from "./plan_options_view.tsx";

test.each([
  [1, "[足]"],
  [2, "[篮]"],
  [3, ""],
])("a match of the sport %i is marked with %j", async (sportsId, mark) => {
  await Container.find(ShowRuleService).change(ShowRuleKey.planPicks, { isOn: true });
  const plan = ExpertPlanModel.fromJson({ planId: 5, matchBries: [{ sportsId, leagueName: "联赛" }] });
  const { container } = render(<PlanOptionsView plan={plan} />);
  expect(container.textContent!.split("联赛")[0]).toBe(mark);
});
