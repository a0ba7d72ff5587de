export interface Provider {
  /** Shown beside the story and in the test report. */
  name: string;
  kind: "openai" | "demo";
  /** Sent with each request; the server picks the real model. */
  model: string;
  /** Empty when the caller knows the address. */
  base: string;
}

/** The Game Masters there are: the one behind the player's account, and the practice one. */
export const PROVIDERS = {
  tolve: { name: "Lanternfall Game Master", kind: "openai", model: "talewright", base: "" },
  demo: {
    name: "Practice Game Master (offline, no AI)",
    kind: "demo",
    model: "practice",
    base: "",
  },
} as const satisfies Record<string, Provider>;

export type ProviderId = keyof typeof PROVIDERS;

export interface Configuration {
  provider: ProviderId;
  model: string;
  /** The row's own address when empty. */
  baseUrl: string;
  /** The account's token; without one the request names nobody. */
  key?: string;
}
