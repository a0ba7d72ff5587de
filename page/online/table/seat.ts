import { changeEvent } from "../../basics/change-event";
import { Refusal } from "../../basics/refusal";
import { get, open } from "../../campaign/live/open";
import { TW } from "../../tw";
import { realClock } from "./clock";
import { newCode, validCode } from "./code";
import { type Guest, guestTable } from "./guest";
import { pageScreen } from "./guest/page";
import { type Host, hostTable } from "./host";
import type { Line, LineEvents } from "./line";
import { playerName } from "./messages";
import { forgetTable, type SavedTable, savedTable, saveTable, takeSeat } from "./saved";
import { SILENCE } from "./typing";
import { setOwnName, showTyping } from "./typing-page";
import { connect, findServer, where } from "./where";

const SIGN_IN =
  "Sign in to your Lanternfall account first (Settings → Account) so the Game Master can run. Guests play through your connection; they never see it.";
const BAD_CODE = "That code doesn't look right. It looks like TOLVE-ABCDE-FGHJK.";
const CLOSED = "The host closed the table.";
export const { onChange, changed } = changeEvent();

/** What this app is at the table, from the press on: the line takes a moment to be made. */
interface Seat {
  role: "host" | "guest";
  code: string;
  table?: Host | Guest;
}

let seat: Seat | undefined;
let status = "";
let kind = "";

export const roleNow = (): Seat["role"] | null => seat?.role ?? null;
export const codeNow = (): string => seat?.code ?? "";
export const statusNow = (): string => status;
export const kindNow = (): string => kind;

export const host = (): Host | undefined => (seat?.table?.role === "host" ? seat.table : undefined);
export const guest = (): Guest | undefined =>
  seat?.table?.role === "guest" ? seat.table : undefined;

function setStatus(words: string): void {
  if (status === words) return;
  status = words;
  changed();
}

/** Makes the line of a seat that was just taken; nothing when the player has left it meanwhile. */
async function lineFor(mine: Seat): Promise<Line | undefined> {
  const isMine = (): boolean => seat === mine;
  const events: LineEvents = {
    heard: (heard) => isMine() && mine.table?.heard(heard),
    status: (words) => isMine() && setStatus(words),
    reopened: () => isMine() && (host()?.here() ?? guest()?.reopened()),
  };
  try {
    const line = await connect(mine.code, events, realClock);
    if (isMine()) {
      kind = line.kind;
      return line;
    }
    line.close();
    return undefined;
  } catch (error) {
    if (isMine()) stop();
    throw error;
  }
}

/** Opens a table, or the same one again after a reload; gives its code. */
export async function openTable(given?: string, saved?: SavedTable): Promise<string> {
  if (seat) return seat.code;
  if (!TW.gm?.ready().ok) throw new Refusal(SIGN_IN);
  const code = validCode(given) ? String(given).trim().toUpperCase() : newCode();
  const mine: Seat = { role: "host", code };
  seat = mine;
  changed();
  await takeSeat(saved?.seat);
  const line = await lineFor(mine);
  if (!line) return code;
  const table = hostTable({
    code,
    line,
    changed,
    showTyping,
    clock: realClock,
    asked: () => TW.coop?.askApproval?.(),
  });
  mine.table = table;
  setOwnName(table.ownName());
  saveTable({ role: "host", code, campaign: table.table.campaignId });
  table.here();
  changed();
  return code;
}

/** Joins a friend's table; the host still has to let this player in. */
export async function sitDown(code: string, given: string, saved?: SavedTable): Promise<void> {
  if (seat) stop();
  if (!validCode(code)) throw new Refusal(BAD_CODE);
  const name = playerName(given);
  const mine: Seat = { role: "guest", code };
  seat = mine;
  setStatus("waiting for the host");
  changed();
  await takeSeat(saved?.seat);
  const line = await lineFor(mine);
  if (!line) return;
  setOwnName(name);
  mine.table = guestTable({
    code,
    name,
    line,
    changed,
    stop,
    clock: realClock,
    screen: pageScreen,
    status: setStatus,
    back: saved,
    remember: (back) => saveTable({ role: "guest", code, name, ...back }),
  });
  changed();
}

interface StopOptions {
  /** The page goes: the table is found again when it comes back. */
  unloading?: boolean;
  /** What the guests are told. */
  why?: string;
}

/** Ends the table for this app, whichever side it is on. */
export function stop({ unloading = false, why = CLOSED }: StopOptions = {}): void {
  if (!seat) return;
  const { table } = seat;
  if (!unloading) forgetTable();
  // First of all: what follows tells others, who must not find the old table.
  seat = undefined;
  status = "";
  kind = "";
  if (table?.role === "host") table.stop(unloading ? undefined : { t: "bye", why });
  else table?.leave(unloading);
  showTyping(SILENCE);
  changed();
}

/** Sits down at the table at which this window was before; false when there is none yet. */
export async function resume(): Promise<boolean> {
  const saved = savedTable();
  if (!saved || seat || open.remote) return false;
  await findServer();
  // Not signed in yet: the next try may find the account.
  if (where() === "local" && TW.cloud?.server()) return false;
  const isHost = saved.role === "host";
  if (isHost && (saved.campaign !== get().campaign.id || !TW.gm?.ready().ok)) return false;
  if (!(await takeSeat(saved.seat)) || seat) return false;
  try {
    if (isHost) await openTable(saved.code, saved);
    else await sitDown(saved.code, saved.name ?? "", saved);
  } catch {
    return false;
  }
  const words = isHost
    ? "Your table is open again: friends are coming back."
    : "Rejoining your friend's game…";
  TW.ui?.toast(words, "good");
  return true;
}
