// Proves two rules of the house: a file imports from its own folder and from floors
// below, never up; and no chain of imports comes back to where it began.
import { existsSync, readdirSync, readFileSync } from "node:fs";
import { dirname, join, relative, resolve, sep } from "node:path";

const PAGE = resolve("page");
const FLOOR = { basics: 1, campaign: 2, rules: 3, kit: 4, screens: 6, shell: 7 };
const SERVICES = ["master", "dice", "online", "sound", "art"];
for (const service of SERVICES) FLOOR[service] = 5;

const files = readdirSync(PAGE, { recursive: true, encoding: "utf8" })
  .filter((name) => /\.ts$/.test(name) && !/\.(test|d)\.ts$/.test(name))
  .map((name) => join(PAGE, name));

const room = (file) => relative(PAGE, file).split(sep)[0];
/** `tw.ts` lies under every floor, `main.ts` on top of them all. */
const floor = (file) => FLOOR[room(file)] ?? (room(file) === "tw.ts" ? 0 : 8);

const importsOf = new Map(
  files.map((file) => {
    const text = readFileSync(file, "utf8");
    const found = text.matchAll(/^\s*(?:import|export)\b[^"';]*?["'](\.[^"']*)["']/gms);
    const targets = [...found].map(([, path]) => {
      const target = resolve(dirname(file), path.replace(/\?.*$/, ""));
      return [target, `${target}.ts`, join(target, "index.ts")].find(
        (name) => name.endsWith(".ts") && existsSync(name),
      );
    });
    return [file, targets.filter(Boolean)];
  }),
);

const faults = [];
const show = (file) => relative(PAGE, file);
for (const [file, targets] of importsOf) {
  for (const target of targets) {
    const sameRoom = room(file) === room(target);
    if (!sameRoom && floor(target) >= floor(file)) {
      faults.push(`${show(file)} imports ${show(target)}, which lies beside or above it`);
    }
    if (room(file) === "master" && room(target) === "kit") {
      faults.push(`${show(file)} imports ${show(target)}: master/ knows no page`);
    }
  }
}

const state = new Map();
const walk = (file, path) => {
  if (state.get(file) === "done") return;
  if (state.get(file) === "open") {
    const circle = [...path.slice(path.indexOf(file)), file];
    faults.push(`import circle: ${circle.map(show).join(" → ")}`);
    return;
  }
  state.set(file, "open");
  for (const target of importsOf.get(file) ?? []) walk(target, [...path, file]);
  state.set(file, "done");
};
for (const file of files) walk(file, []);

for (const fault of faults) console.error(fault);
console.log(`floors: ${files.length} files, ${faults.length} faults`);
process.exit(faults.length ? 1 : 0);
