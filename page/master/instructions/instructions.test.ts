import { expect, test } from "vitest";
import "../../rules/update";
import { parseUpdate } from "../../rules/update/parse";
import { registerKeys } from "../../rules/update/table";
import { split } from "../reply/split";
import { standingInstructions } from ".";

test("only a key that is there is taught, and so are the rules that need it", () => {
  const before = standingInstructions();
  expect(before).toContain('\n- "rolls": list of roll requests: {');
  expect(before).not.toMatch(/"plan"|SECRET PLAN/);
  registerKeys({ key: "plan", taught: '{"site": {"place"}}' });
  const text = standingInstructions();
  expect(text).toContain('\n- "plan": {"site": {"place"}}. ');
  expect(text).toMatch(/STORY DESIGN\n- .*SECRET PLAN section/);
});

test("the block is taught in the form in which it is read", () => {
  const { block } = split(standingInstructions());
  expect(parseUpdate(block)).toEqual({ summary: "what changed" });
});
