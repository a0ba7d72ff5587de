/* What travels between the page and the desktop's main process: plain data. */

export interface FolderInfo {
  dataDir: string;
  /** The list of campaigns. */
  saveFile: string;
  campaignsDir: string;
  backupDir: string;
  version: string;
}

export interface UpdateState {
  state: "idle" | "downloading" | "ready" | "installing";
  /** The version that is being downloaded, or waits. */
  version?: string;
  percent?: number;
  transferred?: number;
  total?: number;
  /** Bytes in a second. */
  speed?: number;
  /** The player asked for the restart: a newer version may be fetched first. */
  catchingUp?: boolean;
}

export interface GraphicsState {
  disabled: boolean;
  reason: "" | "manual" | "graphics-crash";
  /** How this run began: that holds until it ends. */
  activeDisabled: boolean;
  restartRequired: boolean;
}

export interface RuntimeEvent {
  at: string;
  kind: string;
  type?: string;
  reason?: string;
  exitCode?: string;
  name?: string;
}

export interface RuntimeRecord {
  /** Still true at the next start when the program didn't end by itself. */
  open: boolean;
  events: RuntimeEvent[];
}

export interface Diagnostics extends RuntimeRecord {
  voice?: Record<string, unknown>;
  graphics: GraphicsState;
}

/** How the player's own ChatGPT plan is connected. */
export interface SignInStatus {
  signedIn: boolean;
  /** The account in words; empty without one. */
  known: string;
  email: string;
  planUsage: boolean;
  welcomed: boolean;
  model: string;
  /** What the plan offers, right after a sign-in. */
  models?: string[];
  /** Whether the service took the sign-in back. */
  revoked?: boolean;
}

/** Which Game Master the main process should ask; it adds the key by itself. */
export interface MasterChoice {
  provider: string;
  model: string;
  baseUrl?: string;
}

export interface MasterRequest {
  cfg: MasterChoice;
  req: {
    system: string;
    messages: { role: "user" | "assistant"; content: string }[];
    maxTokens: number;
    temperature?: number | null;
  };
}

export interface MasterReply {
  text: string;
  usage: { in: number; out: number };
}

/** A line to be said. */
export interface SpeechRequest {
  text: string;
  voice: string;
  speed: number;
  /** Whoever cancels with a higher token no longer wants it. */
  token: number;
}

/** The samples of a line; none for one that was skipped. */
export interface Speech {
  skipped?: boolean;
  /** Samples of one channel. */
  pcm?: Float32Array<ArrayBuffer>;
  sr?: number;
  device?: string;
  generationMs?: number;
  memoryMB?: number;
}
