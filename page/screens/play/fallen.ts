/*
 * Asks the players what follows when a hero falls, returns from death or recovers lost gear, and
 * commits the answer. `defeat` goes straight to `respawn` under that rule and otherwise offers
 * death, a single respawn or waiting. Both hand the keyboard to the fallen hero first, because the
 * steps after that work on the active character. `raise` and `recoverCache` are separate forms for
 * later on.
 */
import { html } from "../../basics/markup";
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { deathRule, homeTown } from "../../campaign/figures/defaults";
import { derive } from "../../campaign/figures/derive";
import { queueLine } from "../../campaign/figures/queued-lines";
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { modal } from "../../kit/dialogs";
import { form } from "../../kit/forms";
import { gp } from "../../kit/pieces";
import { stillCurrent } from "../../master/current";
import { defeat as loseAll, recoverCache as reclaim } from "../../rules/actions/defeat";
import { raise as bringBack, die } from "../../rules/actions/life";
import { activeId, hero, view } from "../../rules/heroes/model";
import { switchTo } from "../../rules/party/keyboard";

/** The choice is the fallen hero's alone: they get the keyboard. */
function handOver(heroId: string | undefined): void {
  // Nothing happens without an id, for the hero already at the keyboard, or for one who is not in
  // the party; then the active hero is the one concerned.
  const state = get();
  if (!heroId || heroId === activeId(state) || !hero(state, heroId)) return;
  const { name } = view(state, heroId).character;
  commit(`${name} has fallen`, (now) => switchTo(now, heroId), { silent: true });
}

/** The Game Master hears of it with the next message. */
function tell(state: CampaignState, line: string): void {
  // A campaign without any turns has no story to add to, so the line is dropped.
  if (state.saga.turns.length) queueLine(state, line);
}

/**
 * How long to wait after the choice before the respawn form opens, so that the first dialog can
 * close.
 */
const AFTER_CLOSING_MS = 50;

/** Asks what becomes of a hero who has fallen; under the respawn rule that is known. */
export function defeat(isFromSaves = false, heroId?: string): void {
  handOver(heroId);
  // Read only after the hand-over; before it, the active id could still be another hero's.
  const state = get();
  const fallen = activeId(state);
  if (deathRule(state) === "respawn") {
    respawn(isFromSaves, fallen);
    return;
  }
  const { name } = state.character;
  // Taken while the dialog opens and asked again after the delay, so the respawn form opens only
  // if the answer still holds for the same hero.
  const isCurrent = stillCurrent();
  modal({
    title: `${name} has fallen`,
    body: html`
      <p class="prose">${isFromSaves && "Three failed death saves. "}Under the standard rules, ${name} dies. Only powerful magic — Revivify, a priest's miracle — or your Game Master can bring them back.</p>
      <p class="faint">Prefer a softer game? Switch this campaign to the respawn rule in Settings → This campaign: lose 10% XP, drop carried gear in a recovery cache, wake up in town the next morning.</p>`,
    actions: [
      {
        label: `${name} dies`,
        cls: "danger",
        left: true,
        onClick() {
          // Death and the line for the Game Master go into one commit, so neither is written
          // without the other.
          commit(`${name} has died`, (now) => {
            die(now);
            tell(now, `${name} failed three death saves and died`);
          });
        },
      },
      {
        label: "Use the respawn rule this time",
        onClick() {
          setTimeout(() => {
            if (isCurrent({ heroId: fallen })) respawn(isFromSaves, fallen);
          }, AFTER_CLOSING_MS);
        },
      },
      // The last one has the focus: a careless Enter must kill nobody.
      { label: "Not yet" },
    ],
  });
}

/** Asks for what a defeat under the respawn rule costs, and does it. */
export function respawn(isFromSaves = false, heroId?: string): void {
  handOver(heroId);
  const state = get();
  const { charXP, items, purse } = derive(state);
  // Rounded down, and a negative total costs nothing: 1234 XP gives 123, and -50 gives 0. The
  // figure is only for the text of the form; `loseAll` is not given it.
  const lost = Math.floor(Math.max(0, charXP) * 0.1);
  // Counts entries, not pieces: a bundle of 20 arrows is one item in the text.
  const packed = items.filter(({ location, onHand }) => location === "Carried" && onHand > 0);
  const count = `${packed.length} item${packed.length === 1 ? "" : "s"}`;
  // Forge storage is mentioned only in campaigns that use the business module.
  const safe = state.campaign.modules.includes("business")
    ? "Equipped gear and forge storage are safe."
    : "Equipped gear is safe.";
  const town = homeTown(state);
  form({
    title: isFromSaves ? "Three failed death saves — defeated" : "Defeated — apply the house rule",
    above: html`
      <div class="callout"><p><b>House rule</b> <span>Lose ${lost} character XP (10%, levels kept). Carried gear (${count}) and carried gold drop into a recovery cache at the site. ${safe} Respawn in ${town} next morning at full HP — spent abilities and consumables do not refresh.</span></p></div>`,
    fields: [
      {
        key: "site",
        label: "Where it happened (the recovery cache stays here)",
        required: true,
        full: true,
      },
      {
        key: "gold",
        label: `Carried gold dropped (of ${gp(purse.carried)} carried)`,
        type: "number",
        step: 0.01,
      },
    ],
    value: { site: state.meta.location, gold: purse.carried },
    submit: "Apply defeat",
    // The gold is capped at what the hero carried when the form opened: with 37 carried, an entry
    // of 50 drops 37. The name, the place and the town then go into the line for the Game Master.
    onSave({ site, gold }) {
      commit("Defeated — respawned in town", (now) => {
        const { name } = now.character;
        loseAll(now, { site, gold: Math.min(num(gold), purse.carried) });
        tell(
          now,
          `${name} was defeated at ${site} and woke in ${town} the next morning (respawn rule)`,
        );
      });
    },
  });
}

/** Asks with how many hit points a dead hero comes back. */
export function raise(): void {
  // Works on the hero at the keyboard. Their maximum is passed to the form as the upper limit, and
  // 1 is filled in beforehand.
  const { name, hp } = get().character;
  form({
    title: `Bring ${name} back`,
    fields: [
      {
        key: "hp",
        label: "Returns with how many HP? (Revivify: 1)",
        type: "number",
        default: 1,
        step: 1,
        most: hp.max,
        full: true,
      },
    ],
    submit: "Back from the dead",
    onSave({ hp: returning }) {
      commit(`${name} returns from death`, (state) => bringBack(state, num(returning)));
    },
  });
}

/** Asks how an open recovery cache was reclaimed. */
export function recoverCache(id: string): void {
  // Only an open cache is found; for one already reclaimed, or an unknown id, no form appears.
  const cache = get().caches.find((one) => one.open && one.id === id);
  if (!cache) return;
  form({
    title: `Recover ${id}`,
    fields: [
      { key: "note", label: `What happened at ${cache.site}? (optional)`, type: "textarea" },
    ],
    submit: "Reclaim everything",
    onSave({ note }) {
      // `reclaim` reports whether it worked, since the cache may have been closed while the form
      // stood open. The refusal is thrown inside the commit, so a second recovery is not reported
      // as done.
      commit(`${id} recovered`, (state) => {
        if (!reclaim(state, id, { note })) throw new Refusal("This cache was reclaimed already.");
      });
    },
  });
}
