import { spawn } from "node:child_process";
import { open } from "node:fs/promises";
import { join } from "node:path";
import type { Settings } from "./settings";

const PATIENCE = 30_000;

/** Hands the letter to the mail command; no shell reads it, so no letter can become a command. */
const handOver = ([program = "", ...rest]: string[], letter: string) =>
  new Promise<void>((resolve, reject) => {
    const mail = spawn(program, rest, {
      stdio: ["pipe", "ignore", "ignore"],
      timeout: PATIENCE,
      env: { ...process.env, GM_KEY: undefined },
    });
    mail.on("error", reject);
    mail.on("close", (code) =>
      code === 0 ? resolve() : reject(new Error(`it ended with ${code ?? "a signal"}`)),
    );
    // A command that never reads its input is told by its end, not by a broken pipe.
    mail.stdin.on("error", () => {});
    mail.stdin.end(letter);
  });

export async function sendLetter(
  { mailCommand, dataFolder }: Settings,
  { to, subject, text }: { to: string; subject: string; text: string },
): Promise<void> {
  const letter = [
    `To: ${to}`,
    `Subject: ${subject}`,
    `Date: ${new Date().toUTCString().replace("GMT", "+0000")}`,
    "Content-Type: text/plain; charset=utf-8",
    "",
    text,
    "",
  ].join("\n");
  if (mailCommand.length) {
    try {
      return await handOver(mailCommand, letter);
    } catch (error) {
      console.error(`The mail command failed: ${(error as Error).message}.`);
    }
  }
  const path = join(dataFolder, "outbox.txt");
  const file = await open(path, "a", 0o600);
  try {
    await file.appendFile(`${letter}\n`);
    await file.sync();
  } finally {
    await file.close();
  }
  console.log(`A letter to a player waits in ${path}`);
}
