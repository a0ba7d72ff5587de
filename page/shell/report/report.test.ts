// @vitest-environment happy-dom
import { beforeEach, expect, it } from "vitest";
import { insertDisk } from "../../../tests/fixtures/disk";
import { commit } from "../../campaign/live/commit";
import { get, setState } from "../../campaign/live/open";
import type { GameMasterTurn } from "../../campaign/record";
import { blankState } from "../../rules/creation/blank-state";
import { TW } from "../../tw";
import { errors, noteError } from "./errors";
import ".";
import { buildReport } from "./text";

/**
 * Two answers are left empty on purpose, so that the dash in their place can be tested.
 */
const answers = { type: "Bug", importance: "3", doing: "", happened: "It froze", wanted: "" };
/**
 * Called without numbers, it makes a reply that carries no timing.
 */
const reply = (ms?: number, firstMs?: number) =>
  ({ role: "gm", id: "T", text: "Rain.", at: 1, day: 1, time: "", ms, firstMs }) as GameMasterTurn;

beforeEach(() => {
  insertDisk();
  setState(blankState({ name: "The Report", hero: { name: "Mira" } }));
  // The list is emptied in place, because the modules share this one array and hold on to it.
  errors.length = 0;
  TW.trail = [];
});

it("keeps the newest errors, each cut short", () => {
  // Sixteen notes are one too many, so the first drops out and "2" is the oldest left. Repeated
  // 200 times, "16 " makes 600 characters, which are cut to 400.
  for (let count = 1; count <= 16; count++) noteError(`${count} `.repeat(200));
  expect(errors).toHaveLength(15);
  expect(errors[0]?.msg).toMatch(/^16 16 /);
  expect(errors[0]?.msg).toHaveLength(400);
  expect(errors.at(-1)?.msg).toMatch(/^2 2 /);
});

it("says what is there, and says so where there is nothing", () => {
  // The campaign is still blank here: no replies, hence no line about speed.
  const empty = buildReport(answers);
  expect(empty).toMatch(/What I was doing:\n—\n\nWhat happened:\nIt froze\n/);
  expect(empty).toContain('Campaign "The Report" (custom, blank)');
  expect(empty).toContain("(none this session)");
  expect(empty).toContain("--- Errors caught ---\nnone\n");
  expect(empty).not.toContain("Game Master speed");

  commit("Bread bought", ({ saga }) => {
    // The first reply has no timing and isn't counted, which leaves three. Their whole times of 4,
    // 9 and 30 seconds have 9.0 in the middle. First words are known for two, 1 and 3 seconds, and
    // of an even number the upper one is expected.
    saga.turns.push(reply(), reply(9000, 1000), reply(4000), reply(30_000, 3000));
  });
  noteError("Promise: api_key=abc");
  const full = buildReport(answers);
  expect(full).toContain("[home] Bread bought");
  expect(full).toContain("Promise: api_key=[REDACTED]");
  expect(full).toContain(
    "last 3 replies: first words 3.0 s typical, whole reply 9.0 s typical, slowest 30.0 s",
  );
});

it("keeps what was typed when another campaign opens meanwhile", () => {
  TW.reportModal!();
  document.querySelector<HTMLTextAreaElement>("#f_happened")!.value = "It froze";
  // The id changes while the form is still open. What was typed must reach the preview all the
  // same.
  get().campaign.id = "another";
  document.querySelector<HTMLElement>(".actions .primary")!.click();
  expect(document.querySelector<HTMLTextAreaElement>(".report-text")?.value).toContain("It froze");
});

it("tells the rest when one part of the campaign is broken", () => {
  // With null in place of the fight, one part throws.
  Object.assign(get(), { combat: null });
  const text = buildReport(answers);
  expect(text).toContain("(This part could not be read: ");
  // The s flag lets the dots run across lines, so this also checks the order: the words, the hero,
  // then the closing line at the very end.
  expect(text).toMatch(/It froze.*Hero Mira.*=== END REPORT ===$/s);
});
