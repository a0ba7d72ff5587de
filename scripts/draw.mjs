// Draws the pictures that the character studio lacks; `npm run studio` starts it.
import { runnerImport } from "vite";

const { module } = await runnerImport("./studio/draw-all.ts");
await module.drawAll("dist/drawings");
process.exit(0);
