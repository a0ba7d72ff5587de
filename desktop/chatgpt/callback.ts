/*
 * Runs a short-lived HTTP server on the loopback address to catch the browser's return from the
 * sign-in. `awaitCallback` comes back as soon as the server listens, with the redirect address and
 * a promise of the code, so the caller can open the browser before waiting. The first request to
 * the callback path settles that promise either way and ends the server.
 */
import { once } from "node:events";
import { createServer, type Server } from "node:http";
import type { AddressInfo } from "node:net";

const HOST = "127.0.0.1";
const PORT = 1455;
const PATH = "/auth/callback";

const CONNECTED = ["Connected to ChatGPT", "You can close this tab and go back to Lanternfall."];
const DECLINED = [
  "Not connected",
  "You chose not to connect. You can try again from Lanternfall any time.",
];
const FAILED = ["Not connected", "Something went wrong. Go back to Lanternfall and try again."];

const pageOf = ([title, line]: string[]): string =>
  `<!doctype html><meta charset="utf-8"><title>${title}</title><h1>${title}</h1><p>${line}</p>`;

/** The usual port, or any free one. */
async function listen(server: Server): Promise<void> {
  // If the first port is taken, `once` rejects on the server's error event and the loop tries 0,
  // for which the system picks a free port. A failure there is final.
  for (const port of [PORT, 0]) {
    server.listen(port, HOST);
    try {
      await once(server, "listening");
      return;
    } catch (error) {
      if (!port) throw error;
    }
  }
}

function codeIn(answer: URLSearchParams, state: string): string {
  const error = answer.get("error");
  // Compared before the other checks, so a refusal with the wrong state is reported as a mismatch,
  // not as the player's choice.
  if (answer.get("state") !== state) {
    throw new Error("Sign-in answer did not match — please try again.");
  }
  if (error === "access_denied") throw new Error("You chose not to connect your ChatGPT plan.");
  const code = answer.get("code");
  // A code that arrives along with an error is not used.
  if (code && !error) return code;
  const why = answer.get("error_description") || error || "no code returned";
  throw new Error(`ChatGPT sign-in failed: ${why}`);
}

/**
 * Waits on this computer for the browser to come back from the sign-in service. The listener closes
 * with the answer, or when `signal` ends the wait.
 */
export async function awaitCallback(state: string, signal: AbortSignal) {
  const server = createServer();
  await listen(server);
  const redirect = `http://${HOST}:${(server.address() as AddressInfo).port}${PATH}`;
  const answer = new Promise<{ code: string; clientId: string }>((resolve, reject) => {
    const end = (): void => {
      server.close();
      // Open connections without a request under way could otherwise keep the server alive.
      server.closeIdleConnections();
    };
    const giveUp = (): void => {
      end();
      reject(signal.reason);
    };
    // A signal that has already aborted fires no further event, so a listener alone would wait
    // forever.
    if (signal.aborted) return giveUp();
    signal.addEventListener("abort", giveUp, { once: true });
    server.on("request", ({ url = "" }, response) => {
      const { pathname, searchParams } = new URL(url, redirect);
      // Ends the connection with its answer, so that it can't hold up the closing server.
      response.setHeader("Connection", "close");
      // A browser may also ask for an icon, for instance; that must not end the wait.
      if (pathname !== PATH) {
        response.writeHead(404).end();
        return;
      }
      let told = CONNECTED;
      try {
        const code = codeIn(searchParams, state);
        resolve({ code, clientId: searchParams.get("client_id") ?? "" });
      } catch (error) {
        told = searchParams.get("error") === "access_denied" ? DECLINED : FAILED;
        reject(error);
      }
      response.writeHead(200, { "Content-Type": "text/html; charset=utf-8" }).end(pageOf(told));
      end();
    });
  });
  // Whoever opens the browser first comes to wait for it a moment later.
  answer.catch(() => {});
  return { redirect, answer };
}
