/*
 * Runs chat requests and model listings for the page, choosing between the ChatGPT plan and
 * services reached with a key. A request carries just the choice of service, model and address;
 * the key is looked up here and added on this side. Text goes out through `tell` under the
 * request's id while the reply is still being made, and the same id lets `abort` stop it.
 */
import { own } from "../../page/basics/data";
import type { Piece } from "../../page/campaign/neighbours/desktop/kinds";
import type {
  MasterChoice,
  MasterReply,
  MasterRequest,
} from "../../page/campaign/neighbours/desktop/records";
import { chat, listModels } from "../../page/master/service/connector";
import { type Configuration, PROVIDERS } from "../../page/master/service/providers";
import type { createChatGpt } from ".";

interface Provider {
  name: string;
  kind: string;
  /** Where the service is; empty when the page says it. */
  base?: string;
  needsKey?: boolean;
}

interface Surroundings {
  keyOf(provider: string): string;
  chatgpt: Pick<ReturnType<typeof createChatGpt>, "chat" | "models">;
  tell(piece: Piece): void;
  providers?: Readonly<Record<string, Provider>>;
}

/** Asks Game Masters for the page, so that no key and no token ever reaches it. */
export function mainProcessMasters({ keyOf, chatgpt, tell, providers = PROVIDERS }: Surroundings) {
  // Holds a request from its start until its reply or failure, so aborting an id that has finished
  // does nothing.
  const running = new Map<string, AbortController>();

  function configured(choice: MasterChoice, missing: (name: string) => string): Configuration {
    const { provider, model, baseUrl = "" } = choice;
    const { name = "", base, needsKey } = own(providers, provider) ?? {};
    // A page that a stranger's script had taken over could have the key sent to an address of its own.
    const isElsewhere = base && baseUrl && baseUrl !== base;
    // An address that differs from the service's own `base` gets an empty key. If the service
    // needs one, the next line then throws just as if no key had been saved.
    const key = isElsewhere ? "" : keyOf(provider);
    if (needsKey && !key) throw new Error(missing(name));
    return { provider: provider as Configuration["provider"], model, baseUrl, key };
  }

  return {
    async chat(id: string, { cfg, req }: MasterRequest): Promise<MasterReply> {
      const provider = own(providers, cfg.provider);
      if (!provider) throw new Error("Unknown AI service — pick one in Settings.");
      const onText = (text: string): void => tell({ id, text });
      const handle = new AbortController();
      running.set(id, handle);
      try {
        if (provider.kind === "chatgpt") {
          // The `await` matters: without it `finally` would drop the handle at once, and `abort`
          // would find nothing to stop.
          return await chatgpt.chat(cfg.model, req, onText, handle.signal);
        }
        const configuration = configured(
          cfg,
          (name) => `No API key saved for ${name}. Add it in Settings → AI Game Master.`,
        );
        return await chat(configuration, req, onText, handle.signal);
      } finally {
        running.delete(id);
      }
    },
    abort: (id: string): void => running.get(id)?.abort(),
    async models(choice: MasterChoice): Promise<string[]> {
      const provider = own(providers, choice.provider);
      if (!provider) throw new Error("Unknown AI service");
      // The plan signs in with tokens, so it goes round `configured` and its demand for a key.
      if (provider.kind === "chatgpt") return chatgpt.models();
      return listModels(configured(choice, (name) => `Save your ${name} API key first.`));
    },
  };
}
