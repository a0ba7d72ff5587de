/*
 * Builds the `twNative` object from the `REQUESTS` table and exposes it to the page. The kind of a
 * row decides how its member reaches the main process: a blocking call, a promise, a one-way
 * message or a subscription. Outgoing arguments pass through the row's `clean` first, and the
 * page's listeners get the payload without the IPC event.
 */
import { contextBridge, ipcRenderer } from "electron";
import {
  type Later,
  type Notice,
  type Now,
  type Piece,
  type Push,
  piecesOf,
} from "../page/campaign/neighbours/desktop/kinds";
import { REQUESTS } from "../page/campaign/neighbours/desktop/requests";

/* Runs before the page, in a context of its own, and gives it `twNative`. */

type Member = (...given: unknown[]) => unknown;
type Row = Now<unknown[], unknown> | Later<unknown[], unknown> | Notice<unknown[]> | Push<unknown>;

/**
 * Blocks the page until the main process replies. A fixed answer is kept inside an object, so that
 * even `undefined` or `false` counts as already known.
 */
function asked(name: string, { clean, told, isFixed }: Now<unknown[], unknown>): Member {
  let fixed: { answer: unknown } | undefined;
  return (...given) => {
    if (fixed) return fixed.answer;
    const answer: unknown = ipcRenderer.sendSync(name, ...clean(...given));
    if (isFixed) fixed = { answer };
    return told ? told(answer) : answer;
  };
}

const heard =
  (name: string): Member =>
  (listener) => {
    ipcRenderer.on(name, (_event, news) => {
      try {
        if (typeof listener === "function") listener(news);
      } catch {
        // The page's own fault, which it has reported itself.
      }
    });
  };

/** Passes on the pieces of this one answer, until it is complete. */
const inPieces =
  (name: string, { clean }: Later<unknown[], unknown>): Member =>
  async (...given) => {
    // Ids are compared as strings, so one given as a number still matches.
    const [id, , onText] = given;
    const hear = (_event: unknown, piece: Piece): void => {
      if (piece.id === String(id) && typeof onText === "function") onText(piece.text);
    };
    // Listening starts before the request leaves, so no early piece is lost. The `finally` removes
    // the listener after a failure too, or they would pile up.
    ipcRenderer.on(piecesOf(name), hear);
    try {
      return await ipcRenderer.invoke(name, ...clean(...given));
    } finally {
      ipcRenderer.removeListener(piecesOf(name), hear);
    }
  };

function memberOf(name: string, row: Row): Member {
  if (row.kind === "push") return heard(name);
  if (row.kind === "now") return asked(name, row);
  if (row.kind === "later" && row.hasPieces) return inPieces(name, row);
  const { clean } = row;
  return row.kind === "later"
    ? (...given) => ipcRenderer.invoke(name, ...clean(...given))
    : (...given) => ipcRenderer.send(name, ...clean(...given));
}

const native: Record<string, unknown> = { platform: "desktop" };
for (const [name, row] of Object.entries(REQUESTS)) {
  // `a.b` becomes member `b` of group `a`; a name without a dot sits at the top.
  const [group = "", member] = name.split(".");
  const made = memberOf(name, row as unknown as Row);
  if (member) native[group] = { ...(native[group] as object), [member]: made };
  else native[group] = made;
}
contextBridge.exposeInMainWorld("twNative", native);
