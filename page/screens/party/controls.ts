/*
 * Ties the party's buttons to what they do. listen registers a click handler for each hook in
 * PARTY_CONTROLS; a press passes the guest check first and then goes to its entry in CONTROLS. The
 * entries open a dialog, ask for a confirmation or change the campaign directly. Most direct
 * changes here run through tryStep, which commits them under a label and shows a refusal to the
 * player instead of letting the error escape.
 */
import { commit } from "../../campaign/live/commit";
import { get } from "../../campaign/live/open";
import type { CampaignState } from "../../campaign/record";
import { pageClick } from "../../kit/delegate";
import { confirm } from "../../kit/dialogs";
import { form } from "../../kit/forms";
import { refuse, toast } from "../../kit/notices";
import { hero, view, withHero } from "../../rules/heroes/model";
import { setAway } from "../../rules/party/away";
import { guestLock, PARTY_CONTROLS, switchTo, switchUI } from "../../rules/party/keyboard";
import { removePlayerHero } from "../../rules/party/leaving";
import { dismiss } from "../../rules/party/whereabouts";
import { TW } from "../../tw";
import { changeHitPoints } from "../play/hit-points";
import { giveDialog } from "./gifts";
import { lootDialog } from "./loot";

/** What a press does; the value is a hero's id, unless the control says otherwise. */
type Control = (value: string, element: HTMLElement) => unknown;

/**
 * The name is read from the open campaign at the time of the call, so a label that needs it must
 * be made before the hero leaves.
 */
const nameOf = (id: string): string => view(get(), id).character.name;

/** One step that the rules may refuse; the player reads why. */
function tryStep(label: string, change: (state: CampaignState) => unknown): void {
  try {
    commit(label, change);
  } catch (error) {
    refuse(error, "This change could not be made.");
  }
}

/**
 * Any kind other than "heal" is treated as damage. The name is read once at opening, so title and
 * message agree.
 */
function askHitPoints(kind: string, id: string): void {
  const name = nameOf(id);
  const isHeal = kind === "heal";
  form({
    title: isHeal ? `Heal ${name}` : `${name} takes damage`,
    fields: [
      {
        key: "amount",
        label: isHeal ? "Hit points healed" : "Damage",
        type: "number",
        step: 1,
        placeholder: "0",
        full: true,
      },
    ],
    submit: isHeal ? "Heal" : "Apply damage",
    ...(!isHeal && { submitLook: "danger" }),
    // The amount goes on as the form gives it; the last function only words the result, as in "Ash
    // takes 5".
    onSave: ({ amount }) =>
      changeHitPoints(
        id,
        { kind: isHeal ? "heal" : "damage", amount },
        (points) => `${name} ${isHeal ? "heals" : "takes"} ${points}`,
      ),
  });
}

function inspire(id: string): void {
  // The old value is read before the step, so the label and the change rest on the same reading:
  // true gives "removed" and writes false.
  const { name, inspiration } = view(get(), id).character;
  tryStep(`${name}: Inspiration ${inspiration ? "removed" : "gained"}`, (state) =>
    withHero(state, id, ({ character }) => {
      character.inspiration = !inspiration;
    }),
  );
}

/**
 * Control moves between two hands: a companion under "gm" goes to "me", and the next press returns
 * them. A hero who is no companion can only go to "gm", and an unknown id does nothing.
 */
function handControl(id: string): void {
  const row = hero(get(), id);
  if (!row) return;
  const takes = !!row.companion && row.control !== "me";
  const who = takes ? "you control them" : "the GM controls them";
  tryStep(`${nameOf(id)}: ${who}`, (state) => {
    // The hero is looked up again because the change must be made in the state that the step
    // receives, not in the row read above.
    hero(state, id)!.control = takes ? "me" : "gm";
  });
}

async function partWays(id: string): Promise<void> {
  // The name is needed for the question, the text and the label, the last of which is made after
  // the wait.
  const name = nameOf(id);
  const text = `${name} leaves the party and takes their gear. A guild member stays in the guild.`;
  // Nothing is changed until the player agrees; the step starts after the answer.
  if (!(await confirm(`Part ways with ${name}?`, text, "Part ways"))) return;
  tryStep(`${name} leaves the party`, (state) => dismiss(state, id));
}

async function remove(id: string): Promise<void> {
  const name = nameOf(id);
  const text = `${name} leaves this campaign with their sheet, gear and gold. Use this when a friend now plays from their own PC and wants to bring their own hero. Undo brings ${name} back.`;
  // As with parting ways, a "no" ends here without a step to undo.
  if (!(await confirm(`Remove ${name} from this campaign?`, text, "Remove"))) return;
  tryStep(`${name} removed from the campaign`, (state) => removePlayerHero(state, id));
}

/** The player who comes back has the keyboard. */
function comeBack(id: string): void {
  // Both changes share one step, so one undo restores the absence and the earlier keyboard
  // together.
  tryStep("Player back", (state) => {
    setAway(state, id, false);
    switchTo(state, id);
  });
}

/**
 * The type asks for an entry for each name in PARTY_CONTROLS, so a hook added there without a
 * handler doesn't compile. For data-gl-hp the value is the kind and the id comes from data-id.
 * Adding a hero does nothing while TW.party has no dialog to offer.
 */
const CONTROLS: Readonly<Record<(typeof PARTY_CONTROLS)[number], Control>> = {
  "data-hero": switchUI,
  "data-party-add": () => TW.party?.addDialog?.(),
  "data-loot": lootDialog,
  "data-gl-hp": (kind, { dataset }) => askHitPoints(kind, dataset.id ?? ""),
  "data-gl-insp": inspire,
  "data-gl-ctl": handControl,
  "data-comp-leave": partWays,
  "data-party-remove": remove,
  "data-party-give": giveDialog,
  "data-party-away": (id) => tryStep("Player away", (state) => setAway(state, id, true)),
  "data-party-back": comeBack,
};

/** A guest changes the hit points of their own hero, and nothing else of the party. */
function isForGuest(control: string, value: string, { dataset }: HTMLElement): boolean {
  // The result decides whether the press goes on, and a refusal usually comes with a message. The
  // one silent case is a guest pressing the chip of their own hero, where there is nothing to
  // explain.
  const { heroId, heroName } = TW.coop ?? {};
  if (control === "data-gl-hp" && dataset.id === heroId) return true;
  if (control === "data-party-give") {
    toast("Say in the story what you give, and to whom: the Game Master hands it over.");
  } else if (control !== "data-hero" || value !== heroId) {
    const own = heroName || "your own hero";
    toast(`You play ${own} in this game. The host looks after the rest of the party.`);
  }
  return false;
}

export function listen(): void {
  for (const control of PARTY_CONTROLS) {
    pageClick(control, (value, element) => {
      // The lock is asked at each press, not at registration, so a change of role counts without
      // listening anew.
      if (!guestLock() || isForGuest(control, value, element)) CONTROLS[control](value, element);
    });
  }
}
