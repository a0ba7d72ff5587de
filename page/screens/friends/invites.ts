/*
 * Asks the player about invites to a friend's table. `friends.offerInvites` waits for a pause in
 * typing, then `offer` picks the first invite not yet shown, and `accept` joins if the player
 * agrees. An invite is marked before its question opens, so "Not now" has nothing left to do.
 */
import { html } from "../../basics/markup";
import { prefs } from "../../campaign/saves/preferences";
import { modal } from "../../kit/dialogs";
import { refuse } from "../../kit/notices";
import { afterTyping } from "../../kit/typing-pause";
import { cloud } from "../../online/cloud";
import { friends, type Invite } from "../../online/friends";
import { coop } from "../../online/table";
import { panel } from "./window";

declare module "../../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The invites that this device has shown, the oldest first. */
    invitesSeen?: string[];
  }
}

const MOST_SEEN = 30;
/**
 * Keeps an invite from returning in this session even after its key has dropped out of the saved
 * list.
 */
const offered = new Set<string>();

/**
 * The time is part of the key, so a later invite to the same table is asked about again.
 */
const keyOf = ({ from, code, at }: Invite): string => `${from}|${code}|${at}`;

async function accept({ code }: Invite): Promise<void> {
  try {
    await coop.join(code, cloud.username() || prefs.get().coopName || "A friend");
    // Comes after the join, so the window opens for the new role.
    panel();
  } catch (error) {
    refuse(error, "That did not work.");
  }
}

function ask(invite: Invite): void {
  const { name, campaign } = invite;
  modal({
    title: `${name} invited you to play`,
    guard: false,
    body: html`<p>Join <b>${name}</b>’s game${campaign && html`: <b>${campaign}</b>`}. Their app runs the Game Master; you play your own hero. Leave any time and your own campaigns come straight back.</p>`,
    actions: [
      { label: "Not now" },
      { label: "Join the game", primary: true, onClick: () => void accept(invite) },
    ],
  });
}

/** Shows the next invite, once on each device; at a table there is no other to go to. */
function offer(): void {
  if (coop.role) return;
  const { invitesSeen } = prefs.get();
  const seen = Array.isArray(invitesSeen) ? invitesSeen : [];
  const fresh = friends.data.invites.find((invite) => {
    const key = keyOf(invite);
    return !offered.has(key) && !seen.includes(key);
  });
  if (!fresh) return;
  const key = keyOf(fresh);
  offered.add(key);
  // Adding a 31st key drops the oldest.
  prefs.set({ invitesSeen: [...seen, key].slice(-MOST_SEEN) });
  ask(fresh);
}

friends.offerInvites = () => afterTyping(offer);
