/*
 * Sends the Game Master's chats to ChatGPT and lists the models on offer. `chat` reshapes the
 * messages, posts them with a token from `tokens` and reads the reply as a stream of events,
 * handing on each piece while it gathers the whole text. A refusal can come as an HTTP status or
 * as an event in the stream; both are looked up in the same table of codes and fall back to the
 * service's own words.
 */
import type { ChatMessage, ChatRequest, ChatResult } from "../../page/master/service/chat";
import { eventsOf } from "../../page/master/service/event-stream";
import { type Answer, answerOf, rowsIn, type Service, textIn } from "./service";
import type { Tokens } from "./tokens";

/** What the service's codes mean for the player. */
const FAILURES: ReadonlyMap<string, string> = new Map([
  [
    "subscription_sharing_usage_limit_exceeded",
    "You've hit your ChatGPT plan's usage limit for now (Plus shares a 5-hour limit across apps). Check ChatGPT → Settings → Usage, or wait and try again.",
  ],
  [
    "subscription_sharing_user_not_eligible",
    "This ChatGPT account or workspace can’t use its plan in other apps (it needs Plus or Pro).",
  ],
  [
    "subscription_sharing_usage_unavailable",
    "ChatGPT could not check your plan usage right now. Try again in a minute.",
  ],
  [
    "subscription_sharing_user_unavailable",
    "ChatGPT account info is temporarily unavailable. Try again in a minute.",
  ],
  [
    "subscription_sharing_invalid_user",
    "ChatGPT could not validate your sign-in. Click Continue with ChatGPT to connect again.",
  ],
  [
    "subscription_sharing_unsupported_capability",
    "ChatGPT rejected part of the request for this model — try another model in Settings.",
  ],
]);

const STORY_SO_FAR: ChatMessage = { role: "user", content: "(The story so far continues.)" };

/** The player first, and nobody twice in a row. */
export function alternate(messages: readonly ChatMessage[]): ChatMessage[] {
  // Filled with new objects, so that joining texts below leaves the caller's messages unchanged.
  const turns: ChatMessage[] = [];
  for (const { role: given, content: words } of messages) {
    // Any role but the assistant's counts as the player's.
    const role = given === "assistant" ? given : "user";
    const content = words.trim();
    const last = turns.at(-1);
    // Blank messages leave no turn behind, so two player messages around an empty reply are joined
    // into one.
    if (!content) continue;
    if (last?.role === role) last.content += `\n\n${content}`;
    else turns.push({ role, content });
  }
  // With no turns at all this gives the opening line alone, so the input is never empty.
  return turns[0]?.role === "user" ? turns : [STORY_SO_FAR, ...turns];
}

/**
 * Anything but an object reads as an empty one, so nested fields can be looked up without checks
 * at each level.
 */
const recordIn = (answer: Answer, name: string): Answer => {
  const value = answer[name];
  return typeof value === "object" && value !== null ? (value as Answer) : {};
};

/**
 * A known code goes before the status, so a 404 that carries one keeps its own explanation. After
 * that, a 404 or a code that mentions a model is put down to the model's name.
 */
function refusalOf(status: number, answer: Answer, model: string): Error {
  const error = recordIn(answer, "error");
  const code = textIn(error, "code");
  const known = FAILURES.get(code);
  if (known) return new Error(known);
  if (status === 404 || /model/i.test(code)) {
    return new Error(
      `ChatGPT doesn't offer the model "${model}" on your plan — click List in Settings and pick another.`,
    );
  }
  const why = textIn(error, "message") || textIn(answer, "detail") || "request failed";
  return new Error(`ChatGPT said ${status}: ${why}`);
}

function stopOf(event: Answer): Error {
  // The error may sit inside `response` or on the event itself. If neither has one, the text
  // becomes "ChatGPT stopped: failed".
  const ofResponse = recordIn(event, "response").error;
  const failure = (ofResponse ?? event.error ?? { message: "failed" }) as Answer;
  const code = textIn(failure, "code");
  return new Error(FAILURES.get(code) ?? `ChatGPT stopped: ${textIn(failure, "message") || code}`);
}

/** The Game Master on the player's own ChatGPT plan. */
export function chatgptService({ api }: Service, tokens: Tokens) {
  // `isAgain` marks the one repeat, made with a token asked for anew. It also stops a third try: a
  // second 401 is thrown as a refusal.
  async function post(body: Answer, signal: AbortSignal, isAgain = false): Promise<Response> {
    const token = await tokens.access(isAgain);
    const response = await fetch(`${api}/responses`, {
      method: "POST",
      headers: { Authorization: `Bearer ${token}`, "Content-Type": "application/json" },
      body: JSON.stringify(body),
      signal,
    });
    if (response.ok) return response;
    const answer = await answerOf(response);
    // Without a code the token alone is to blame.
    const isToken = response.status === 401 && !textIn(recordIn(answer, "error"), "code");
    if (isToken && !isAgain) return post(body, signal, true);
    throw refusalOf(response.status, answer, String(body.model));
  }

  return {
    async chat(
      model: string,
      { system, messages }: ChatRequest,
      onText: (text: string) => void,
      signal: AbortSignal,
    ): Promise<ChatResult> {
      const input = alternate(messages);
      const body = { model, instructions: system, input, store: false, stream: true };
      const { body: stream } = await post(body, signal);
      const usage = { in: 0, out: 0 };
      let text = "";
      let isComplete = false;
      let failure: Error | undefined;
      // An answer without a body gives no events and so ends in the error for a reply that was cut
      // off.
      for await (const event of stream ? eventsOf(stream) : []) {
        const type = textIn(event, "type");
        const delta = textIn(event, "delta");
        if (type === "response.output_text.delta" && delta) {
          text += delta;
          onText(delta);
        } else if (type === "response.completed" || type === "response.incomplete") {
          // An incomplete reply counts as an end too, so its text and usage are returned like
          // those of a full one.
          isComplete = true;
          const counted = recordIn(recordIn(event, "response"), "usage");
          usage.in = Number(counted.input_tokens ?? 0);
          usage.out = Number(counted.output_tokens ?? 0);
        } else if (type === "response.failed" || type === "error") failure = stopOf(event);
      }
      // Thrown once the stream has run out; pieces already given to `onText` are not taken back.
      if (failure) throw failure;
      // Text without a closing event is still returned, with a usage of zero. Only a stream that
      // brought neither is an error.
      if (!isComplete && !text) throw new Error("The ChatGPT reply was cut off — try again.");
      return { text, usage };
    },

    async models(): Promise<string[]> {
      const headers = { Authorization: `Bearer ${await tokens.access()}` };
      const response = await fetch(`${api}/models`, { headers });
      if (!response.ok) throw new Error(`ChatGPT model list failed (${response.status}).`);
      // Keeps models with no `visibility` or with `list`. The slug is preferred to the id, and a
      // row with neither drops out.
      return rowsIn(await answerOf(response), "models", "data")
        .filter(({ visibility }) => !visibility || visibility === "list")
        .map((model) => textIn(model, "slug") || textIn(model, "id"))
        .filter(Boolean);
    },
  };
}
