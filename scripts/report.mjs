// `npm run report 148`: prints a player's test report whole, and marks it as read. Without a
// number it lists the unread ones.
import { existsSync } from "node:fs";
import { join } from "node:path";
import Libsql from "libsql";
import { giveUp } from "./steps.mjs";

const file = join(process.env.DATA_DIR ?? "data", "lanternfall.db");
if (!existsSync(file))
  giveUp(`There are no reports in ${file}: set DATA_DIR as the server has it.`);

/** A stranger's text must not steer the terminal. */
const say = (text) => console.log(text.replace(/[^\P{Cc}\n\t]/gu, ""));

const database = new Libsql(file);
const [number] = process.argv.slice(2);
if (number) {
  const report = database.prepare("SELECT * FROM reports WHERE id = ?").get([Number(number)]);
  if (!report) giveUp(`There is no report #${number}.`);
  const { id, at, name, kind, version, summary, text } = report;
  say(`#${id} · ${name || "Someone"} · ${new Date(at).toISOString()} · ${kind} · ${version}`);
  say(`${summary}\n\n${text}`);
  database.prepare("UPDATE reports SET unread = 0 WHERE id = ?").run([id]);
} else {
  const unread = database.prepare("SELECT id, name, summary FROM reports WHERE unread = 1").all([]);
  for (const { id, name, summary } of unread) say(`#${id} · ${name || "Someone"}: ${summary}`);
}
database.close();
