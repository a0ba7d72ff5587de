import type { SignInStatus } from "../../page/campaign/neighbours/desktop/records";
import { statusOf } from "./accounts";
import { chatgptService } from "./chat";
import { type Surroundings, signingIn } from "./sign-in";
import { chatgptTokens } from "./tokens";

/** The player's ChatGPT plan: signing in and out, chat and the models it offers. */
export function createChatGpt(surroundings: Surroundings) {
  const { service, file } = surroundings;
  const tokens = chatgptTokens(service, file);
  const { chat, models } = chatgptService(service, tokens);
  const { signIn, cancel } = signingIn(surroundings);
  return {
    chat,
    models,
    cancel,
    signOut: tokens.signOut,
    status: () => statusOf(file.load()),
    async signIn(options?: { fresh?: boolean }): Promise<SignInStatus> {
      const status = await signIn(options);
      return { ...status, models: await models().catch(() => []) };
    },
    /** False when it could not be kept. */
    welcomed(): boolean {
      try {
        file.save({ ...file.load(), welcomed: true });
        return true;
      } catch {
        return false;
      }
    },
  };
}
