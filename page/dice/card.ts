import { html, type Markup } from "../basics/markup";
import type { RollMode } from "../campaign/figures/rolls";
import type { Card } from "./tray";

const MODE_WORDS: Readonly<Record<RollMode, string>> = {
  normal: "",
  adv: " · advantage",
  dis: " · disadvantage",
};

interface Flag {
  look: "crit" | "fumble" | "idle" | "";
  words: string;
}

function flagOf({ options, outcome }: Card): Flag {
  if (outcome.crit) return { look: "crit", words: "NATURAL 20 — CRITICAL" };
  if (outcome.fumble) return { look: "fumble", words: "NATURAL 1" };
  if (options.crit) return { look: "crit", words: "CRITICAL DAMAGE — DICE DOUBLED" };
  return { look: "", words: "" };
}

/** The text may come from another computer: only a number can be bold in it. */
function breakdown({ options, outcome }: Card): Markup {
  const words = outcome.text
    .split(/<b>(\d+)<\/b>/)
    .map((text, index) => (index % 2 ? html`<b>${text}</b>` : text));
  const mode = outcome.natural === null ? "normal" : (options.mode ?? "normal");
  return html`${options.expr}${MODE_WORDS[mode]} → ${words}${
    outcome.hhUsed && html`<br>Heavy Hammer Training rerolled a 1`
  }${options.why && html`<br>${options.why}`}`;
}

interface Face extends Flag {
  label: string;
  total: string | number;
  text?: Markup;
}

/** While the dice are in the air, the card must not tell what they will show. */
function faceOf(card: Card | undefined): Face {
  if (!card) return { label: "Ready to roll", total: "—", look: "idle", words: "" };
  const label = card.options.label || card.options.expr;
  if (card.rolling) return { label, total: "…", look: "", words: "" };
  return { label, total: card.outcome.total, text: breakdown(card), ...flagOf(card) };
}

/** The result as it is heard. */
export function spokenResult(card: Card): string {
  const { label, total, words } = faceOf(card);
  return [`${label}: ${total}.`, words && `${words}.`].filter(Boolean).join(" ");
}

/** The result, to be read from across the table. */
export function cardMarkup(card: Card | undefined): Markup {
  const { label, total, look, words, text } = faceOf(card);
  const rolling = !!card?.rolling;
  // The numbers that flicker by are for the eyes only.
  return html`
    <div class="dice-card ${look}">
      <div class="dice-label">${label}</div>
      <div class="dice-total ${rolling && "rolling"}" aria-hidden="${String(rolling)}" style="--digits:${String(total).length}">${total}</div>
      <div class="dice-flag">${words}</div>
      <div class="dice-text">${text}</div>
    </div>`;
}
