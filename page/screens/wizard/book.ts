/*
 * Draws the wizard as an open book from the current answers and changes none of them. The step
 * number picks an entry of STEPS, which supplies the title, the text for the left page, the
 * questions for the right page and, for some steps, a strip of what is still to pick. Typing and
 * presses are only marked with data attributes here; the click and field tables act on them.
 */
import { html, type Markup } from "../../basics/markup";
import { type Answers, type HeroForm, hasHero } from "./answers";
import { edits } from "./controls";
import { largeFace } from "./faces";
import { kinOf, madeFrom } from "./hero";
import { STEPS } from "./steps";
import { begin } from "./steps/begin";
import { format } from "./steps/format";
import { modules } from "./steps/modules";
import { origin } from "./steps/origin";

/**
 * Names above this length get the "long" class: 16 characters don't, 17 do.
 */
const LONG = 16;
/** More than any card has room for. */
const LONGEST = 80;

/** The name is written into the book itself. */
const nameField = ({ name }: HeroForm): Markup => html`
  <div class="field book-name">
    <input type="text" class="${name.length > LONG && "long"}" value="${name}" placeholder="e.g. Garrick Smith" autocomplete="off" spellcheck="false" maxlength="${LONGEST}" id="wizard-name" ${edits("hero", "name")}>
    <label for="wizard-name">Hero name</label>
  </div>`;

/**
 * The finished hero in words. Background and alignment join only on the begin step, recognised by
 * comparing the step object itself rather than its number. The kin comes from madeFrom, so an open
 * class choice is already settled.
 */
function nameAndKin({ hero, step }: Answers): Markup {
  const whole = STEPS[step] === begin;
  const background = whole && hero.background && ` (${hero.background})`;
  return html`
    <h3 class="book-hero-name ${hero.name.length > LONG && "long"}">${hero.name.trim() || "Unnamed hero"}</h3>
    <p class="book-kin">${kinOf(madeFrom(hero))}${background}${whole && hero.alignment && html`<br>${hero.alignment}`}</p>`;
}

function leftPage(answers: Answers): Markup {
  const step = STEPS[answers.step]!;
  // These two steps show no name block, and neither does a campaign without the "character"
  // module. Among the others, only the origin step has the name as an input; the rest show it as
  // text.
  const isBefore = step === format || step === modules;
  const who = step === origin ? nameField(answers.hero) : nameAndKin(answers);
  return html`
    <div class="book-left">
      ${largeFace(answers.hero)}
      <div class="book-who">${!isBefore && hasHero(answers) && who}</div>
      <div class="book-about">${step.about(answers)}</div>
    </div>`;
}

/**
 * At step 2, chapters 0 and 1 are "read", 2 is the current one and later ones are plain; the
 * printed numbers start at 1. Steps that are passed over without a hero are still listed, so the
 * numbering stays fixed.
 */
function chapters({ step: now }: Answers): Markup {
  const chapter = ({ title }: { title: string }, index: number): Markup => html`
    <li class="${index < now && "read"}"${index === now && html` aria-current="step"`}>${index + 1}. ${title}</li>`;
  return html`<ol class="chapters" aria-label="Steps">${STEPS.map(chapter)}</ol>`;
}

/**
 * Both buttons keep the same action on each step, and the handlers decide by step: "back" closes
 * the dialog on step 0, and "next" creates the campaign on the last one.
 */
function foot({ step }: Answers): Markup {
  const isLast = step === STEPS.length - 1;
  const look = isLast ? "ember" : step > 0 && "primary";
  return html`
    <div class="book-foot">
      <button type="button" class="btn ghost" data-act="back">${step ? "Back" : "Cancel"}</button>
      <button type="button" class="btn ${look}" data-act="next">${isLast ? "Create campaign" : "Next"}</button>
    </div>`;
}

/** The open book: the left page is what the player has, the right one asks. */
export function book(answers: Answers): Markup {
  const { step } = answers;
  const { title, draw, needs } = STEPS[step]!;
  return html`
    <div class="book" data-step="${title}" tabindex="-1">
      ${leftPage(answers)}
      <div class="book-right">
        ${step === 0 && html`<p class="eyebrow">Or build your own campaign</p>`}
        <p class="eyebrow phone-only">${step + 1}. ${title}</p>
        ${chapters(answers)}
        <section class="book-page" id="wizard-page-${step}" aria-label="${step + 1}. ${title}" tabindex="-1">${draw(answers)}</section>
        ${needs && html`<section class="needed-strip" aria-label="Still to pick">${needs(answers)}</section>`}
      </div>
      ${foot(answers)}
    </div>`;
}
