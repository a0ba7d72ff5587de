import type { ChatRequest } from "./chat";
import type { ServiceFailure } from "./service-failure";

/** The host that takes the newer name of the limit, and counts tokens only when asked. */
const NEWER_HOST = "api.openai.com";

export type Body = Record<string, unknown>;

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

/** The request without the parameter that the service refused, or nothing. */
export function withoutRefused(body: Body, failure: ServiceFailure): Body | undefined {
  if (failure.status !== 400) return undefined;
  const said = failure.detail || failure.message;
  const drop = DROPS.find(({ says, parameter }) => parameter in body && says.test(said));
  if (!drop) return undefined;
  const { [drop.parameter]: value, ...rest } = body;
  return drop.instead ? { ...rest, [drop.instead]: value } : rest;
}
