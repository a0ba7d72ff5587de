import type { ChatMessage, ChatRequest } from "./chat";
import type { ServiceFailure } from "./service-failure";

/** The host that takes the newer name of the limit, and counts tokens only when asked. */
const NEWER_HOST = "api.openai.com";

interface Message {
  role: "system" | ChatMessage["role"];
  content: string;
}

export interface Body extends Record<string, unknown> {
  messages: readonly Message[];
}

export function bodyOf(model: string, request: ChatRequest, address: string): Body {
  const { system, messages, maxTokens, temperature } = request;
  const body: Body = {
    model,
    stream: true,
    messages: [
      { role: "system", content: system },
      ...messages.map(({ role, content }) => ({ role, content })),
    ],
    ...(address.includes(NEWER_HOST)
      ? { max_completion_tokens: maxTokens, stream_options: { include_usage: true } }
      : { max_tokens: maxTokens }),
  };
  if (temperature !== null && temperature !== undefined) body.temperature = temperature;
  return body;
}

/** What a service may refuse, by its own words, and how the request does without. */
const DROPS: readonly { says: RegExp; parameter: string; instead?: string }[] = [
  { says: /temperature/i, parameter: "temperature" },
  { says: /stream_options|include_usage/i, parameter: "stream_options" },
  {
    says: /max_completion_tokens/i,
    parameter: "max_completion_tokens",
    instead: "max_tokens",
  },
];

const ALTERNATING = /\balternat(?:e|ing)\b/i;
/** Asks the Game Master to go on where no player has said anything. */
export const GO_ON: ChatMessage = { role: "user", content: "[CONTINUE] Continue the scene." };

/** The same words with the players first, and nobody twice in a row. */
function takingTurns(messages: readonly Message[]): Message[] {
  const turns: Message[] = [];
  for (const message of messages) {
    const last = turns.at(-1);
    if (last?.role === message.role) {
      turns[turns.length - 1] = { ...last, content: `${last.content}\n\n${message.content}` };
    } else if (last?.role === "system" && message.role === "assistant") turns.push(GO_ON, message);
    else turns.push(message);
  }
  return turns;
}

const TOO_LONG = /context (?:size|length|window)/i;
export const isTooLong = ({ detail, message }: ServiceFailure): boolean =>
  TOO_LONG.test(detail || message);

/** The request with the newer half of the story: the brief holds what must be known of the older. */
function shorter(body: Body): Body | undefined {
  const [system, ...story] = body.messages;
  const newer = story.slice(Math.ceil(story.length / 2));
  return newer.length ? { ...body, messages: [system!, ...newer] } : undefined;
}

/** The request without what the service refused, or nothing. */
export function withoutRefused(body: Body, failure: ServiceFailure): Body | undefined {
  if (failure.status !== 400) return undefined;
  const said = failure.detail || failure.message;
  if (ALTERNATING.test(said)) {
    const messages = takingTurns(body.messages);
    const isNew = messages.some((message, place) => message !== body.messages[place]);
    return isNew ? { ...body, messages } : undefined;
  }
  if (isTooLong(failure)) return shorter(body);
  const drop = DROPS.find(({ says, parameter }) => parameter in body && says.test(said));
  if (!drop) return undefined;
  const { [drop.parameter]: value, ...rest } = body;
  const { messages } = body;
  return drop.instead ? { ...rest, messages, [drop.instead]: value } : { ...rest, messages };
}
