import { isRecord, type Loose } from "../../basics/data";
import { num } from "../../basics/numbers";
import { Refusal } from "../../basics/refusal";
import { TW } from "../../tw";
import { withoutThoughts } from "../reply/thoughts";
import { type Body, bodyOf, isTooLong, withoutRefused } from "./body";
import type { ChatRequest, ChatResult, OnText } from "./chat";
import { eventsOf } from "./event-stream";
import { NO_ANSWER } from "./no-answer";
import { type Configuration, PROVIDERS } from "./providers";
import { detailIn, failureOf } from "./service-failure";

/** The whole answer went into thinking, which counts toward its length. */
export class OnlyThoughts extends Refusal {
  constructor() {
    super(NO_ANSWER.onlyThoughts);
  }
}

const addressOf = ({ baseUrl, provider }: Configuration): string =>
  (baseUrl || PROVIDERS[provider].base).replace(/\/+$/, "");

const headersOf = ({ key }: Configuration): Record<string, string> =>
  key ? { Authorization: `Bearer ${key}` } : {};

interface Piece {
  words: string;
  /** The model is thinking, or came to the end of its room. */
  isThinking: boolean;
}

/**
 * Several times the longest reply, thoughts included. One without an end would hold up the page, fill
 * the campaign, and be paid for.
 */
const LONGEST_ANSWER = 200_000;

/** Services call the thoughts differently. */
const THOUGHTS = ["reasoning_content", "reasoning", "thinking"];

function pieceIn({ choices }: Loose): Piece {
  const choice: unknown = Array.isArray(choices) ? choices[0] : undefined;
  const { delta, finish_reason } = isRecord(choice) ? choice : {};
  const said = isRecord(delta) ? delta : {};
  const words = typeof said.content === "string" ? said.content : "";
  const isThinking = finish_reason === "length" || THOUGHTS.some((name) => said[name]);
  return { words, isThinking };
}

/**
 * Sends a request and streams the answer back. A service that says no is a `ServiceFailure`;
 * a lost connection and a stop reach the caller as the platform's own errors.
 */
export async function chat(
  configuration: Configuration,
  request: ChatRequest,
  onText?: OnText,
  signal?: AbortSignal,
  send: typeof fetch = fetch,
): Promise<ChatResult> {
  const address = addressOf(configuration);
  const post = async (body: Body): Promise<Response> => {
    const response = await send(`${address}/chat/completions`, {
      method: "POST",
      headers: { "Content-Type": "application/json", ...headersOf(configuration) },
      body: JSON.stringify(body),
      signal: signal ?? null,
    });
    if (response.ok) return response;
    const failure = await failureOf(response, PROVIDERS[configuration.provider].name);
    const rest = withoutRefused(body, failure);
    if (!rest) throw isTooLong(failure) ? new Refusal(NO_ANSWER.tooLong) : failure;
    return post(rest);
  };

  const { body } = await post(bodyOf(configuration.model, request, address));
  let text = "";
  let hasThought = false;
  let usage = { in: 0, out: 0 };
  for await (const event of body ? eventsOf(body) : []) {
    // A service that fails in the middle says so in the stream and then ends it properly.
    if (event.error) throw new Refusal(detailIn(event));
    const { words: said, isThinking } = pieceIn(event);
    const words = said.slice(0, LONGEST_ANSWER - text.length);
    text += words;
    hasThought ||= isThinking;
    // Thoughts are told as no words: they show that the answer is alive.
    if (words || isThinking) onText?.(words);
    if (isRecord(event.usage)) {
      const { prompt_tokens, completion_tokens } = event.usage;
      usage = { in: num(prompt_tokens), out: num(completion_tokens) };
    }
    if (text.length >= LONGEST_ANSWER) break;
  }
  if (!withoutThoughts(text).trim())
    throw hasThought || text ? new OnlyThoughts() : new Refusal(NO_ANSWER.empty);
  return { text, usage };
}

/** The ids of the models that the service offers. */
export async function listModels(
  configuration: Configuration,
  send: typeof fetch = fetch,
): Promise<string[]> {
  const response = await send(`${addressOf(configuration)}/models`, {
    headers: headersOf(configuration),
  });
  if (!response.ok) throw await failureOf(response, PROVIDERS[configuration.provider].name);
  const answer: unknown = await response.json();
  const models = isRecord(answer) && Array.isArray(answer.data) ? answer.data : [];
  return models
    .filter(isRecord)
    .map(({ id }) => String(id))
    .sort();
}

export const aiProviders = { chat, listModels, PROVIDERS };

declare module "../../tw" {
  interface Modules {
    aiProviders: typeof aiProviders;
  }
}

TW.aiProviders = aiProviders;
