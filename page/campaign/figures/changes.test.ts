/*
 * Sends one mixed list of changes through both halves of the split, linesOf for what is shown in
 * order and notesOf for what is left over.
 */
import { expect, test } from "vitest";
import type { Change, ChangeKind, ChangeTone } from "../record";
import { linesOf, notesOf } from "./changes";

const change = (kind: ChangeKind, tone: ChangeTone = "plain"): Change => ({
  kind,
  tone,
  figure: kind,
  text: "",
});

test("a reply's changes stand in their order, what is great above them, all else as notes", () => {
  const kinds = ["note", "foe", "companion", "item", "gold", "xp", "condition", "hp"] as const;
  const changes = [...kinds.map((kind) => change(kind)), change("quest", "great"), change("quest")];
  // The great quest was added next to last and still leads; the plain one keeps its place after
  // the condition.
  const order = ["quest", "hp", "condition", "quest", "xp", "gold", "item", "companion", "foe"];
  expect(linesOf(changes).map(({ kind }) => kind)).toEqual(order);
  expect(notesOf(changes)).toEqual([change("note")]);
  // A newer release may have stored a kind that this one doesn't know.
  const unknown = { ...change("hp"), kind: "weather" as ChangeKind };
  expect(notesOf([unknown])).toEqual([unknown]);
});
