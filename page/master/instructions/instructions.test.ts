/*
 * Checks the assembled instructions as text, so that rewording a rule or a shape can fail a test
 * here. The bare imports are there for their side effect, as subjects register their keys when
 * loaded. The order of the tests matters: one registers "plan" and nothing here takes it back.
 */
import { beforeEach, expect, test } from "vitest";
import { play } from "../../../tests/fixtures/game-master";
import { get } from "../../campaign/live/open";
import "../../rules/economy/ventures";
import "../../rules/spells";
import "../../rules/survival";
import { registerKeys } from "../../rules/keys/table";
import { parseUpdate } from "../../rules/update/parse";
import { split } from "../reply/split";
import { standingInstructions } from ".";

beforeEach(() => {
  play();
});

test("rules of what the campaign doesn't have are left out", () => {
  // Six alternatives, so six different matches in the second half mean that each one was found.
  const subjects = /"survival"|"defeat"|"give"|"ventures"|the guild|Another hero's belongings/g;
  get().campaign.modules = ["character"];
  expect(standingInstructions().match(subjects)).toBeNull();
  play("Ash", "Birch");
  get().campaign.modules = ["guild", "survival"];
  get().settings.deathRule = "respawn";
  expect(new Set(standingInstructions().match(subjects)).size).toBe(6);
});

test("a fight is taught once there is one, and spells to who has a caster", () => {
  const taught = (): (string | undefined)[] =>
    [/^- "combat": (.*?)\. /m, /^- "spells"/m].map(
      (sign) => sign.exec(standingInstructions())?.[0],
    );
  // No semicolon may follow the foes, because the shape is cut at its first "; " before a fight.
  const [beginning, none] = taught();
  expect([beginning, none]).toEqual([expect.stringMatching(/"foes": \[\{[^;]*$/), undefined]);
  const { combat, character } = get();
  combat.active = true;
  character.spellcasting = { ability: "INT", type: "full", used: {}, spells: [] };
  expect(taught()).toEqual([expect.stringContaining('{"end": true}'), '- "spells"']);
});

test("only a key that is there is taught, and so are the rules that need it", () => {
  // Has to be read before "plan" is registered below.
  const before = standingInstructions();
  expect(before).toContain('\n- "rolls": list of roll requests: {');
  expect(before).not.toMatch(/"plan"|SECRET PLAN/);
  registerKeys({ key: "plan", taught: '{"site": {"place"}}' });
  const text = standingInstructions();
  expect(text).toContain('\n- "plan": {"site": {"place"}}.\n');
  expect(text).toMatch(/STORY DESIGN\n- .*SECRET PLAN section/);
});

// The example block inside the instructions goes through the same `split` and `parseUpdate` as a
// reply, so their format has to change together.
test("the block is taught in the form in which it is read", () => {
  const { block } = split(standingInstructions());
  expect(parseUpdate(block)).toEqual({ summary: "what changed" });
});
