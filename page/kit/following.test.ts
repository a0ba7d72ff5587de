// @vitest-environment happy-dom
import { beforeEach, expect, test } from "vitest";
import { insertDisk } from "../../tests/fixtures/disk";
import { html } from "../basics/markup";
import { commit, undo } from "../campaign/live/commit";
import { get, setState } from "../campaign/live/open";
import "../rules/party";
import { switchTo } from "../rules/party/keyboard";
import { partyOf } from "../rules/party/samples";
import { sheet } from "./sheet";

const shown = (): string | null | undefined => document.querySelector(".modal-body")?.textContent;

beforeEach(() => {
  insertDisk();
  document.body.replaceChildren();
  setState(partyOf("Ash", "Birch"));
});

test("an open sheet follows the story, and never shows another hero's", () => {
  const hurt = (cur: number) =>
    commit("Hurt", ({ character }) => void Object.assign(character.hp, { cur, max: 9 }), {
      silent: true,
    });
  hurt(9);
  // The body calls `get()` at each drawing. A number taken once outside it would stay at 9
  // whatever the campaign did.
  sheet({ title: "Ash", body: () => html`${get().character.hp.cur} left` });
  expect(shown()).toBe("9 left");
  hurt(4);
  expect(shown()).toBe("4 left");
  undo();
  expect(shown()).toBe("9 left");
  // From here `owner()` no longer matches what the sheet was opened with, so neither the switch
  // nor Birch's 1 is drawn. The sheet stays open with Ash's last "9 left".
  commit("Birch plays", (state) => switchTo(state, "H-002"), { silent: true });
  hurt(1);
  expect(shown()).toBe("9 left");
});
