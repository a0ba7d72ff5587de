import { readSettings, StartFault } from "./settings";
import { startServer } from "./start";

async function begin(): Promise<string> {
  const { url, close } = await startServer(readSettings(process.env));
  // Once: a second signal ends the server without waiting for its last answers.
  for (const signal of ["SIGINT", "SIGTERM"] as const) {
    process.once(signal, () => close().then(() => process.exit(0)));
  }
  return `${url}/`;
}

/** Where the page is served. */
export const address = await begin().catch((error) => {
  console.error(error instanceof StartFault ? error.message : error);
  process.exit(1);
});
console.log(address);
