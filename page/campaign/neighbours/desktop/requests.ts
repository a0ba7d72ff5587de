import { type Answers, type Bridge, later, notice, now, type Pushes, push } from "./kinds";
import type {
  Diagnostics,
  FolderInfo,
  GraphicsState,
  MasterChoice,
  MasterReply,
  MasterRequest,
  SignInStatus,
  Speech,
  SpeechRequest,
  UpdateState,
} from "./records";

/** Begins the answer to a read that failed: an unreadable save must never pass for a missing one. */
export const UNREADABLE = "\0TW_READ_ERROR:";

const nothing = (): [] => [];
const text = (value: unknown): string => String(value ?? "");
/** Keys and saves as page storage takes them. */
const oneText = (key: unknown): [string] => [String(key)];
const twoTexts = (key: unknown, value: unknown): [string, string] => [String(key), String(value)];

function readOr(answer: string | null): string | null {
  if (!answer?.startsWith(UNREADABLE)) return answer;
  throw new Error(`could not read the save file (${answer.slice(UNREADABLE.length)})`);
}

const doneOr =
  (failure: string) =>
  (isDone: boolean): void => {
    if (!isDone) throw new Error(failure);
  };

const SIGNED_OUT: SignInStatus = {
  signedIn: false,
  known: "",
  email: "",
  planUsage: false,
  welcomed: false,
  model: "",
};

/**
 * All that the page may ask of the desktop's main process, and what that tells by itself. Both
 * sides are made from these rows: the object `twNative` of the page, the handlers, and the check
 * of who asks.
 */
export const REQUESTS = {
  "storage.getItem": now<[key: string], string | null>({
    clean: oneText,
    stranger: `${UNREADABLE}refused`,
    told: readOr,
  }),
  "storage.setItem": now<[key: string, text: string], boolean, void>({
    clean: twoTexts,
    stranger: false,
    told: doneOr("Could not write the save file"),
  }),
  "storage.removeItem": now<[key: string], boolean, void>({
    clean: oneText,
    stranger: false,
    told: doneOr("Could not delete the save file"),
  }),
  "storage.keys": now<[], string[]>({ clean: nothing, stranger: [] }),

  info: now<[], FolderInfo>({
    clean: nothing,
    stranger: { dataDir: "", saveFile: "", campaignsDir: "", backupDir: "", version: "" },
    isFixed: true,
  }),
  openDataFolder: later<[], void>("Unknown folder caller", nothing),
  /** Flashes the taskbar button until the window is looked at. */
  attention: notice(nothing),

  /** Gives the window's state after the change; without a boolean it only tells. */
  "window.fullScreen": later<[on?: boolean], boolean>("Unknown window caller", (on) =>
    typeof on === "boolean" ? [on] : [],
  ),
  /** Hears of every change, whoever made it. */
  "window.onFullScreen": push<boolean>(),

  /** The log that is kept across restarts, and the state of the graphics switch. */
  diagnostics: now<[], Partial<Diagnostics>>({ clean: nothing, stranger: {} }),
  "graphics.setDisabled": later<[isOff: boolean], GraphicsState>(
    "Invalid graphics setting",
    (isOff) => [Boolean(isOff)],
  ),

  "cloudToken.get": now<[], string>({ clean: nothing, stranger: "" }),
  /** True when the token was kept; an empty one removes it. */
  "cloudToken.set": now<[token?: string], boolean>({
    clean: (token) => [text(token)],
    stranger: false,
  }),
  /** Keys of Game Master services can be kept and cleared, never read back. */
  "secrets.has": now<[service: string], boolean>({
    clean: (service) => [text(service)],
    stranger: false,
  }),
  "secrets.set": now<[service: string, key?: string], boolean>({
    clean: (service, key) => [text(service), text(key)],
    stranger: false,
  }),

  /** The pictures of these that are neither shipped nor downloaded. */
  "appearance.missing": now<[names: string[]], string[]>({
    clean: (names) => [Array.isArray(names) ? names.map(String) : []],
    stranger: [],
  }),
  "appearance.save": later<[name: string, bytes: unknown], true>(
    "Unknown studio caller",
    (name, bytes) => [text(name), bytes],
  ),

  "update.state": now<[], UpdateState>({ clean: nothing, stranger: { state: "idle" } }),
  "update.onChange": push<UpdateState>(),
  /** "Restart to update". */
  "update.install": notice(nothing),

  /** The player's own ChatGPT plan as Game Master. */
  "chatgpt.status": now<[], SignInStatus>({ clean: nothing, stranger: SIGNED_OUT }),
  "chatgpt.signIn": later<[options?: { fresh?: boolean }], SignInStatus>(
    "Unknown sign-in caller",
    (options) => [{ fresh: (options as { fresh?: unknown } | undefined)?.fresh === true }],
  ),
  "chatgpt.signOut": later<[], SignInStatus>("Unknown sign-in caller", nothing),
  "chatgpt.cancel": notice(nothing),
  "chatgpt.welcomed": now<[], boolean>({ clean: nothing, stranger: false }),

  /** A Game Master asked by the main process: no key ever reaches the page. */
  "ai.chat": {
    ...later<[id: string, request: MasterRequest, onText?: (text: string) => void], MasterReply>(
      "Unknown Game Master caller",
      (id, request) => [text(id), request as MasterRequest],
    ),
    hasPieces: true,
  },
  "ai.abort": notice((id: unknown): [id: string] => [text(id)]),
  "ai.models": later<[choice: MasterChoice], string[]>("Unknown Game Master caller", (choice) => [
    choice as MasterChoice,
  ]),

  "voice.load": later<[], { device: string }>("Unknown voice caller", nothing),
  "voice.generate": later<[request: SpeechRequest], Speech>("Unknown voice caller", (request) => {
    const { text, voice, speed, token } = (request ?? {}) as SpeechRequest;
    return [{ text, voice, speed, token }];
  }),
  "voice.cancel": notice((token: unknown): [token: number] => [token as number]),
};

export type Native = Bridge<typeof REQUESTS> & { platform: "desktop" };
export type NativeAnswers = Answers<typeof REQUESTS>;
export type NativePushes = Pushes<typeof REQUESTS>;
