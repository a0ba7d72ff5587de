import { readSettings, StartFault } from "./settings";
import { startServer } from "./start";

try {
  const { url, close } = await startServer(readSettings(process.env));
  console.log(`${url}/`);
  // Once: a second signal ends the server without waiting for its last answers.
  for (const signal of ["SIGINT", "SIGTERM"] as const) {
    process.once(signal, () => close().then(() => process.exit(0)));
  }
} catch (error) {
  console.error(error instanceof StartFault ? error.message : error);
  process.exit(1);
}
