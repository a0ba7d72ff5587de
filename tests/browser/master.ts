import { startFakeChat } from "../fake-chat";
import { test as base } from "./game";

/** The game with a Game Master who says what the test gives it. */
export const test = base.extend<object, { chat: Awaited<ReturnType<typeof startFakeChat>> }>({
  chat: [
    // biome-ignore lint/correctness/noEmptyPattern: the names in this pattern say what is needed.
    async ({}, use) => {
      const chat = await startFakeChat();
      await use(chat);
      await chat.close();
    },
    { scope: "worker" },
  ],
  settings: [
    ({ chat }, use) => use({ masterUrl: chat.url, masterModel: "lantern" }),
    { scope: "worker" },
  ],
});
