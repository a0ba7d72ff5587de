/*
 * Registers screens in a mixed-up order and checks which of them the open campaign shows, in what
 * order and under which name.
 */
import { expect, it } from "vitest";
import { nothing } from "../basics/markup";
import { setState } from "../campaign/live/open";
import type { CampaignState } from "../campaign/record";
import { type View, view, viewName, visibleViews } from "./views";

const screen = (id: string, more: Partial<View> = {}): View => ({
  id,
  label: id,
  icon: "map",
  render: () => nothing,
  ...more,
});

it("lists the screens of a campaign in their order", () => {
  setState({ campaign: { modules: ["gold"] } } as CampaignState);
  view(screen("last"));
  view(screen("ledger", { order: 7, module: "gold" }));
  view(screen("guild", { order: 5, module: "guild" }));
  view(screen("map", { order: 8, enabled: () => false }));
  view(screen("ventures", { order: 7 }));
  view(screen("home", { order: 1, labelFor: () => "Hearth" }));
  // "guild" drops out because its module isn't used, "map" because it is disabled. The two sevens
  // keep the order they were registered in, and "last" has no order, so it counts as 99.
  expect(visibleViews().map((one) => one.id)).toEqual(["home", "ledger", "ventures", "last"]);
  expect(visibleViews().map((one) => viewName(one))[0]).toBe("Hearth");
});
