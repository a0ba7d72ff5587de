import type { UpdateState } from "../../page/campaign/neighbours/desktop/records";

/** What is used of the platform's updater: `electron-updater` gives it as it is. */
export interface Updater {
  checkForUpdates(): Promise<Found | null | undefined>;
  quitAndInstall(isSilent: boolean, isForceRunAfter: boolean): void;
  on(event: "update-available" | "update-downloaded", hear: (news: News) => void): unknown;
  on(event: "download-progress", hear: (progress: Progress) => void): unknown;
  on(event: "update-not-available", hear: () => void): unknown;
  on(event: "error", hear: (error: unknown) => void): unknown;
}

interface Found {
  updateInfo?: { version?: string };
  downloadPromise?: Promise<unknown> | null;
}

interface News {
  version: string;
}

interface Progress {
  percent?: number;
  transferred?: number;
  total?: number;
  bytesPerSecond?: number;
}

interface Options {
  updater: Updater;
  /** Tells the page of each new state. */
  send?(state: UpdateState): void;
  backup?(): unknown;
  note?(kind: string, reason: string): void;
  /** How long a restart waits for word of a newer version. */
  wait?: number;
  /** The pauses before the first retry after a failure, the second and the third. */
  retryMs?: readonly number[];
  timer?(work: () => void, milliseconds: number): unknown;
  /** How long the page tells of the installation before the program closes. */
  installDelay?: number;
}

const MINUTE = 60_000;

const reasonOf = (error: unknown): string => (error instanceof Error ? error.message : `${error}`);
const size = (value: unknown): number => (Number.isFinite(value) ? (value as number) : 0);

/** Downloads new versions and installs the newest, when the player restarts or the program ends. */
export function createUpdates({
  updater,
  send = () => {},
  backup = () => {},
  note = () => {},
  wait = 20_000,
  retryMs = [MINUTE, 5 * MINUTE, 15 * MINUTE],
  timer = setTimeout,
  installDelay = 0,
}: Options) {
  let state: UpdateState = { state: "idle" };
  /** From the player's wish to restart until the updater takes over. */
  let isInstalling = false;
  let readyVersion = "";
  let lastCheck = 0;
  let tries = 0;
  let isRetryPending = false;

  /** From then on only a failure changes the page: the updater may find the same version again. */
  const isCovered = (): boolean => state.state === "installing";

  function change(changes: Partial<UpdateState>): void {
    state = { ...state, ...changes };
    send(state);
  }

  function retryLater(): void {
    const pause = retryMs[tries];
    if (isRetryPending || pause === undefined) return;
    isRetryPending = true;
    tries++;
    timer(() => {
      isRetryPending = false;
      void check();
    }, pause);
  }

  async function newestVersion(): Promise<string | undefined> {
    const found = await updater.checkForUpdates();
    // A download that fails is told as an "error" too.
    found?.downloadPromise?.catch(() => {});
    return found?.updateInfo?.version;
  }

  async function check(): Promise<void> {
    if (state.state === "downloading" || isInstalling || isCovered()) return;
    lastCheck = Date.now();
    try {
      await newestVersion();
    } catch (error) {
      note("update-check", reasonOf(error));
      retryLater();
    }
  }

  /** The page's cover would stay for ever over a program that goes on. */
  function giveWindowBack(): void {
    change({ state: "ready", version: readyVersion || state.version, catchingUp: false });
  }

  function handOver(): void {
    try {
      updater.quitAndInstall(true, true);
    } catch (error) {
      note("update-error", reasonOf(error));
      giveWindowBack();
    }
  }

  /** Whichever comes first begins it, and only once. */
  function beginInstall(): void {
    if (!isInstalling) return;
    isInstalling = false;
    backup();
    change({ state: "installing", catchingUp: false });
    if (installDelay) setTimeout(handOver, installDelay);
    else handOver();
  }

  async function install(): Promise<void> {
    if (state.state !== "ready" || isInstalling) return;
    isInstalling = true;
    const inHand = readyVersion || state.version || "";
    change({ catchingUp: true });
    // A server that doesn't answer must not keep the player waiting.
    const patience = setTimeout(() => {
      if (state.state !== "downloading") beginInstall();
    }, wait);
    const newest = await newestVersion().catch(() => undefined);
    // A newer one is fetched first: its end begins the installation.
    if (newest && newest !== inHand) return;
    clearTimeout(patience);
    beginInstall();
  }

  updater.on("update-available", ({ version }) => {
    const isKnown = state.state === "ready" && version === readyVersion && !isInstalling;
    if (isKnown || isCovered()) return;
    change({ state: "downloading", version, percent: 0, transferred: 0, total: 0, speed: 0 });
  });
  updater.on("download-progress", ({ percent, transferred, total, bytesPerSecond }) => {
    if (isCovered()) return;
    change({
      state: "downloading",
      percent: Math.round(size(percent)),
      transferred: size(transferred),
      total: size(total),
      speed: size(bytesPerSecond),
    });
  });
  updater.on("update-downloaded", ({ version }) => {
    readyVersion = version;
    tries = 0;
    if (isCovered()) return;
    change({ state: "ready", version });
    beginInstall();
  });
  updater.on("update-not-available", () => {
    tries = 0;
  });
  updater.on("error", (error) => {
    note("update-error", reasonOf(error));
    if (isInstalling) return beginInstall();
    if (isCovered()) return giveWindowBack();
    if (state.state !== "downloading") return;
    change({ state: readyVersion ? "ready" : "idle", version: readyVersion || state.version });
    retryLater();
  });

  return { state: () => state, check, sinceCheck: () => Date.now() - lastCheck, install };
}

export type Updates = ReturnType<typeof createUpdates>;
