import { type ChildProcess, fork } from "node:child_process";
import { once } from "node:events";
import { readFileSync } from "node:fs";
import { resolve } from "node:path";
import { pathToFileURL } from "node:url";
import type { BrowserContext } from "@playwright/test";

interface Shown {
  name: string;
  given: unknown[];
}

/** The desktop's main script at work, without the platform's own program. */
export interface Program {
  process: ChildProcess;
  /** What the player has seen so far. */
  shown: Shown[];
  /** The page that the window loads. */
  address: string;
  port: number;
  order(name: string, ...given: unknown[]): void;
  /** Asks as a page would that lies at `url`. */
  ask(
    name: string,
    given?: unknown[],
    url?: string,
  ): Promise<{ answer?: unknown; message?: string }>;
  /** Closes the window and waits for the end. */
  quit(): Promise<void>;
}

const MAIN = resolve("desktop/dist/main.cjs");
const BRIDGE = resolve("desktop/dist/bridge.cjs");

const forkMain = (home: string, env: NodeJS.ProcessEnv): ChildProcess =>
  fork(MAIN, {
    execArgv: ["--require", resolve("tests/desktop/electron.cjs")],
    env: { ...process.env, DESKTOP_HOME: home, ...env },
  });

/** Starts the program while another copy runs, and waits until it has gone. */
export async function startSecond(home: string): Promise<void> {
  await once(forkMain(home, { DESKTOP_SECOND: "1" }), "exit");
}

/** Starts the program with its folders in `home`; gives it back once its window loads the page. */
export async function startProgram(home: string, env: NodeJS.ProcessEnv = {}): Promise<Program> {
  const child = forkMain(home, env);
  const shown: Shown[] = [];
  const [file, port] = await new Promise<unknown[]>((loaded, fail) => {
    child.on("message", (news: Shown) => {
      shown.push(news);
      if (news.name === "load") loaded(news.given);
    });
    child.once("exit", (code) => fail(new Error(`The program ended with ${code}.`)));
  });
  const address = pathToFileURL(String(file)).href;
  const order = (name: string, ...given: unknown[]): void => void child.send({ name, given });
  return {
    process: child,
    shown,
    address,
    port: Number(port),
    order,
    async ask(name, given = [], url = address) {
      const body = JSON.stringify({ name, given, url });
      return (await fetch(`http://127.0.0.1:${port}`, { method: "POST", body })).json();
    },
    async quit() {
      const gone = once(child, "exit");
      order("close");
      await gone;
    },
  };
}

/** What the bridge script finds in place of the platform, in the page itself. */
function platform(port: number): Record<string, unknown> {
  const address = `http://127.0.0.1:${port}`;
  const bodyOf = (name: string, given: unknown[]): string =>
    JSON.stringify({ name, given, url: location.href });
  const send = (name: string, ...given: unknown[]) =>
    fetch(address, { method: "POST", body: bodyOf(name, given) });
  const listeners = new Map<string, (event: unknown, news: unknown) => void>();
  new EventSource(address).onmessage = ({ data }) => {
    const { name, news } = JSON.parse(data);
    listeners.get(name)?.({}, news);
  };
  const asked: string[] = [];
  return {
    contextBridge: {
      exposeInMainWorld(name: string, members: unknown) {
        Object.assign(window, { [name]: members, askedOfDesktop: asked });
      },
    },
    ipcRenderer: {
      on: (name: string, listener: () => void) => listeners.set(name, listener),
      send: (name: string, ...given: unknown[]) => void send(name, ...given),
      async invoke(name: string, ...given: unknown[]) {
        const { answer, message } = JSON.parse(
          await (await send(name, ...given)).text(),
          (_name, value) => (value?.samples ? Float32Array.from(value.samples) : value),
        );
        if (message) throw new Error(message);
        return answer;
      },
      sendSync(name: string, ...given: unknown[]) {
        asked.push([name, ...given.slice(0, 1)].join(" "));
        const request = new XMLHttpRequest();
        request.open("POST", address, false);
        request.send(bodyOf(name, given));
        return JSON.parse(request.responseText).answer;
      },
    },
  };
}

/** Lets the real bridge script run before every page of this browser. */
export async function bringBridge(context: BrowserContext, { port }: Program): Promise<void> {
  const content = `(() => {
    const platform = (${platform})(${port});
    const require = () => platform;
    ${readFileSync(BRIDGE, "utf8")}
  })();`;
  await context.addInitScript({ content });
}
