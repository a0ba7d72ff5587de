/*
 * Draws the workshop's crafting jobs: those under way as cards, those that are over as a table.
 * Nothing is changed here; the buttons and rows carry data-act and the project's id for whoever
 * listens to the presses. A job's hours and quality check decide which buttons its card offers.
 * Either list has a line of its own for when it is empty.
 */
import { html, type Markup } from "../../basics/markup";
import { num } from "../../basics/numbers";
import type { CraftingProject } from "../../campaign/record";
import { icon } from "../../kit/icons";
import { bar, empty, qty, t, tag } from "../../kit/pieces";
import { type Action, actionButton } from "../../kit/shared";

/** How a fine piece has turned out. */
function quality({ plan, quality: check }: CraftingProject): Markup | false {
  // Only a fine piece that has been checked gets this tag. False makes the job's header fall back
  // to the status.
  if (!plan?.fine || !check) return false;
  return check.pass
    ? tag(`Quality ${check.total} — passed`, "good")
    : tag(`Quality ${check.total} — failed`, "bad");
}

/** A job: what it is, how far it has come, what it takes, what can be done. */
function job(one: CraftingProject): Markup {
  const { id, name, status, reqs, contract } = one;
  const [done, needed] = [num(one.hoursDone), num(one.hoursReq)];
  // A failed check is a result too, so the button goes after the first roll, whether it passed or
  // not.
  const needsCheck = one.plan?.fine && !one.quality;
  // With 6 of 8 hours the bar stands at 0.75 and the hour buttons are offered; at 8 they go and
  // "Complete" becomes the primary button. A job that needs 0 hours never counts as ready, yet can
  // still be completed, as that button is always there.
  const isReady = needed > 0 && done >= needed;
  // The id goes on each button, since several jobs share the same acts on one screen.
  const button = (act: string, label: string, look?: Action["look"], more = html``): Markup =>
    actionButton({ label, look, press: html`data-act="${act}" data-id="${id}" ${more}` }, "small");
  // The first two share the act "work" and differ only in data-hours; "Custom…" has an act of its
  // own and carries no hours.
  const hours = html`${button("work", "+1 hr", undefined, html`data-hours="1"`)}${button("work", "+4 hr", undefined, html`data-hours="4"`)}${button("custom", "Custom…", "ghost")}`;
  // The divisor falls back to 1 when no hours are needed, as 0 / 0 would give the bar NaN.
  return html`
    <article class="job ${isReady && "ready"}">
      <header><h3>${name}</h3>${quality(one) || tag(status)}
        <span class="job-tools">
          <button type="button" class="btn ghost small icon-only" data-act="editCraft" data-id="${id}" title="Edit ${name}">${icon("edit")}</button>
          <button type="button" class="btn ghost small icon-only" data-act="abandon" data-id="${id}" title="Abandon ${name}">${icon("x")}</button></span>
        <span class="job-hours"><b>${qty(done)}</b> / ${qty(needed)} hr</span></header>
      ${bar(done / (needed || 1))}
      <div class="job-foot"><p>${t(reqs)}<small>${id}${contract && ` · ${contract}`}</small></p>
        <div class="row">${needsCheck && button("quality", "Quality DC 13", "outline")}${!isReady && hours}${button("complete", "Complete", isReady ? "primary" : undefined)}</div></div>
    </article>`;
}

export function anvil({ activeCrafts }: { activeCrafts: readonly CraftingProject[] }): Markup {
  return activeCrafts.length
    ? html`${activeCrafts.map(job)}`
    : empty("No active jobs. Plan one on the left.");
}

/** Jobs that are over, newest first. */
export function history(over: readonly CraftingProject[]): Markup {
  if (!over.length) return empty("No finished projects yet.");
  // The list comes in oldest first. toReversed makes a copy, so the campaign's own array keeps its
  // order, which reverse would change in place.
  return html`
    <div class="table-wrap"><table>
      <thead><tr><th>ID</th><th>Project</th><th>Kind</th><th>Status</th><th class="num">Hours</th><th>Output</th><th>Contract</th></tr></thead>
      <tbody>${over.toReversed().map(
        ({ id, name, kind, status, hoursReq, output, contract }) => html`
          <tr data-act="editCraft" data-id="${id}"><td class="faint">${id}</td><td><b>${name}</b></td><td>${kind}</td><td>${tag(status)}</td>
            <td class="num">${hoursReq}</td><td>${t(output)}</td><td>${contract}</td></tr>`,
      )}</tbody></table></div>`;
}
