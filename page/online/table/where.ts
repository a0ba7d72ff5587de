import { prefs } from "../../campaign/saves/preferences";
import { TW } from "../../tw";
import type { Clock } from "./clock";
import { type Line, type LineEvents, openLine } from "./line";
import { type LinkEvents, localLink, socketLink } from "./links";
import { derive, open, seal } from "./sealing";

declare module "../../campaign/saves/preference-defaults" {
  interface Preferences {
    /** The address of a relay, for tables without an account. */
    coopRelay?: string;
  }
}

const relay = (): string => (prefs.get().coopRelay ?? "").trim().replace(/\/+$/, "");
const roomUrl = (room: string): string => TW.cloud?.roomUrl?.(room) ?? "";

/** How a table that is opened now would reach its friends. */
export function where(): "server" | "relay" | "local" {
  if (roomUrl("x")) return "server";
  return relay() ? "relay" : "local";
}

/**
 * The server is only known a moment after the page is there. A table that didn't wait for it would
 * be of this computer only, and its friends would never meet.
 */
export async function findServer(): Promise<void> {
  if (!TW.cloud?.server()) await TW.cloud?.probe();
}

/** Opens the line that belongs to a code. The kind of link is settled here, once for the table. */
export async function connect(code: string, events: LineEvents, clock: Clock): Promise<Line> {
  const [{ room, key }] = await Promise.all([derive(code), findServer()]);
  const cipher = {
    seal: (message: object) => seal(key, message),
    open: (box: Parameters<typeof open>[1]) => open(key, box),
  };
  const kind = where();
  const link = (told: LinkEvents) => {
    if (kind === "local") return localLink(room, told);
    if (kind === "server") {
      return socketLink(() => roomUrl(room), "Lanternfall server", told, clock);
    }
    const address = `${relay()}/room/${room}`;
    return socketLink(() => address, "online relay", told, clock);
  };
  events.status(kind === "local" ? "ready" : "connecting");
  return openLine(cipher, link, events, clock);
}
