export interface ChatMessage {
  role: "user" | "assistant";
  content: string;
}

export interface ChatRequest {
  system: string;
  messages: ChatMessage[];
  maxTokens: number;
  temperature?: number | null;
}

export interface ChatResult {
  text: string;
  /** Tokens read and written, as the service counts them. */
  usage: { in: number; out: number };
  /** A canned answer of the practice Game Master's. */
  practice?: true;
}

/** Gets each piece of the answer once, in order, while the rest is still being written; an empty one for a thought. */
export type OnText = (piece: string) => void;
