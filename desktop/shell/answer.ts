/*
 * Connects each request the page can make to the function that answers it. The row in `REQUESTS`
 * decides how: "later" requests get a promise, "now" requests get their value at once, and the
 * remaining kind gets no reply. The sender is checked first, and the arguments pass through the
 * row's `clean` before the answer sees them.
 */
import type { IpcMainEvent, IpcMainInvokeEvent } from "electron";
import { ipcMain } from "electron";
import type { Later, Notice, Now } from "../../page/campaign/neighbours/desktop/kinds";
import { type NativeAnswers, REQUESTS } from "../../page/campaign/neighbours/desktop/requests";

type Sender = Pick<IpcMainEvent | IpcMainInvokeEvent, "sender" | "senderFrame">;
type Answer = (...given: unknown[]) => unknown;
type Row = Now<unknown[], unknown> | Later<unknown[], unknown> | Notice<unknown[]>;

/** Serves the page's requests; a request from anywhere else gets what its row has for strangers. */
export function answerPage(answers: NativeAnswers, isOwnPage: (sender: Sender) => boolean): void {
  for (const [name, answer] of Object.entries(answers) as [keyof NativeAnswers, Answer][]) {
    const row = REQUESTS[name] as unknown as Row;
    const reply = (given: unknown[]): unknown => answer(...row.clean(...given));
    if (row.kind === "later") {
      ipcMain.handle(name, (event, ...given) => {
        if (!isOwnPage(event)) throw new Error(row.stranger);
        return reply(given);
      });
    } else if (row.kind === "now") {
      ipcMain.on(name, (event, ...given) => {
        // Without any answer the page would stand still for ever.
        let told = row.stranger;
        try {
          if (isOwnPage(event)) told = reply(given);
        } finally {
          // This runs even when `reply` throws: the page then gets the stranger's value, and the
          // error still leaves the listener.
          event.returnValue = told;
        }
      });
    } else {
      ipcMain.on(name, (event, ...given) => {
        if (isOwnPage(event)) reply(given);
      });
    }
  }
}
