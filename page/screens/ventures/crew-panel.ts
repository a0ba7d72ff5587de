/*
 * Draws a venture's hired crew as cards that other screens can show, and answers the clicks on
 * those cards and on the panel's two buttons. The panel finds its venture by link, takes the paid
 * members and makes a card of each. Ids travel in data attributes, and the handlers registered
 * when the module loads read them back.
 */
import { html, type Markup, nothing } from "../../basics/markup";
import type { CampaignState, CrewMember, Venture } from "../../campaign/record";
import { pageClick } from "../../kit/delegate";
import { icon } from "../../kit/icons";
import { empty, gp } from "../../kit/pieces";
import { paid, wagesPerDay } from "../../rules/economy/ventures/owed";
import { forLink } from "../../rules/economy/ventures/records";
import { TW } from "../../tw";
import { statusTag } from "./crew";
import { editStaff, hire } from "./crew-form";
import { memory } from "./memory";
import { skillLines } from "./skill-lines";

/**
 * The button carries both ids joined by a bar, as in VEN-001|HIRE-001. The data-vstaff handler
 * splits at the same sign, so neither id may contain one.
 */
function card(state: CampaignState, { id }: Venture, member: CrewMember): Markup {
  const { name, role, team, wage, status } = member;
  return html`
    <button type="button" class="press-plate crew-card" data-vstaff="${id}|${member.id}">
      <span class="crew-name"><b>${name}</b><span>${gp(wage)}/day</span></span>
      <small>${role || "Crew"}${team && ` · ${team}`}</small>
      ${skillLines(state, member)}${status !== "Working" && statusTag(member)}
    </button>`;
}

/** The crew of a module's venture, as the workshop, the guild and the town show it. */
export function crewPanel(state: CampaignState, link: string, title = "Your crew"): Markup {
  const venture = forLink(state, link);
  if (!venture) return nothing;
  const crew = paid(venture);
  const none =
    "Nobody hired yet. When you take someone on in the story, add them here — only the people you choose.";
  return html`
    <section class="panel crew-panel">
      <header><h2 class="eyebrow">${title} <small>${crew.length} hired · ${gp(wagesPerDay(venture))}/day</small></h2>
        <button type="button" class="btn ghost" data-vhire="${venture.id}">${icon("plus")}Hire</button>
        <button type="button" class="btn ghost" data-vopen="${venture.id}">${icon("coins")}Books & stock</button></header>
      ${crew.length ? html`<div class="crew-cards">${crew.map((member) => card(state, venture, member))}</div>` : empty(none)}
    </section>`;
}

pageClick("data-vhire", (id) => hire(id));
pageClick("data-vstaff", (ids) => {
  const [ventureId = "", memberId = ""] = ids.split("|");
  editStaff(ventureId, memberId);
});
// The selection is stored before the screen changes, because the ventures page reads it from this
// shared memory to decide whose books to draw.
pageClick("data-vopen", (id) => {
  memory().sel = id;
  TW.go?.("ventures");
});
