import { key, readRaw, writeRaw } from "../../campaign/chapters/storage";
import { addCampaignQuiet, replaceCampaign } from "../../campaign/library/arrivals";
import { cloudMeta, shelf } from "../../campaign/library/library";
import { campaignJSON, isOnScreen, openArrived } from "../../campaign/library/lifecycle";
import { newUid } from "../../campaign/library/uid";
import { isRemote } from "../../campaign/live/guest-view";
import { snapshot } from "../../campaign/live/restore-points";
import { validateSave } from "../../campaign/migrate";
import { webStore } from "../../campaign/saves/browser-store";
import { COPIES, copyKey } from "../../campaign/saves/keys";
import { saving } from "../../campaign/saves/status";
import { discard, store } from "../../campaign/saves/storage";
import { TW } from "../../tw";
import { deviceName } from "../device-name";
import { agreedText, keepAgreed } from "./agreed-text";
import type { Device } from "./device";
import { recordHere } from "./records-here";

/** Each is a whole save, and a phone reads all of them at its start. */
const MOST_COPIES = 5;

/**
 * Only the sync's own: a copy of what another window replaced has a longer key. Those that the
 * player is still to be told about stay.
 */
function tidyCopies(id: string): void {
  const untold = recordHere(id).replaced?.map(({ copy }) => copy) ?? [];
  const prefix = `${COPIES}${id}.`;
  const times = store
    .keys()
    .filter((one) => one.startsWith(prefix) && /^\d+$/.test(one.slice(prefix.length)))
    .filter((one) => !saving.copies.includes(one) && !untold.includes(one))
    .map((one) => Number(one.slice(prefix.length)))
    .sort((one, other) => other - one);
  for (const time of times.slice(MOST_COPIES)) discard(prefix + time);
}

async function keepCopy(id: string, text: string): Promise<string | undefined> {
  const point = isOnScreen(id) ? snapshot("This device before sync") : null;
  const copy = copyKey(id);
  try {
    store.setItem(copy, text);
    const hasLanded = (await webStore.landed?.(copy)) ?? true;
    tidyCopies(id);
    return hasLanded ? copy : point?.key;
  } catch {
    return point?.key;
  }
}

/** A damaged chapter gives way to the whole one, and no other does. */
async function keepChapter(id: string, name: string, text: string): Promise<void> {
  const place = key(id, name);
  const damaged = await readRaw(place);
  if (damaged === null) return writeRaw(place, text);
  store.setItem(place, text, (theirs) => (theirs === damaged ? text : null));
  await webStore.landed?.(place);
}

/** A campaign whose stored save could not be read is no campaign that could be sent. */
const text = (id: string): string | null => {
  if (isOnScreen(id) && saving.paused) return null;
  try {
    return campaignJSON(id);
  } catch {
    return null;
  }
};

/** This device, as the sync finds it. */
export const deviceHere: Device = {
  ready: async () => webStore.catchUp?.().catch(() => {}),
  campaigns: () =>
    shelf.library.campaigns.map(({ id, name, placeholder }) => ({
      id,
      name: name || id,
      isStarter: placeholder === true,
    })),
  text,
  record: (id) => cloudMeta(id),
  setRecord: (id, record) => void cloudMeta(id, record),
  isVisiting: isRemote,
  isBusy: (id) => isOnScreen(id) && !!TW.gm?.busy,
  problems: validateSave,
  async replace(id, state, expected) {
    const replaced = replaceCampaign(id, state, expected);
    // Read at once: until the disk has it, the player may have gone on.
    const placed = text(id) ?? "";
    return (await replaced) ? placed : undefined;
  },
  add: addCampaignQuiet,
  newUid,
  keepCopy,
  keepAgreed,
  agreedText,
  deviceName,
  chapter: (id, name) => readRaw(key(id, name)),
  keepChapter,
  openArrived,
};
