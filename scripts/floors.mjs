// Proves three rules of the house: a file imports from its own folder and from floors below,
// never up; no chain of imports comes back to where it began; and what could be imported isn't
// asked for through the table of modules, where its absence would pass unnoticed.
import { existsSync, readdirSync, readFileSync } from "node:fs";
import { dirname, join, relative, resolve, sep } from "node:path";

const PAGE = resolve("page");
const FLOOR = { basics: 1, campaign: 2, rules: 3, kit: 4, screens: 6, shell: 7, studio: 7 };
const SERVICES = ["master", "dice", "online", "sound", "voice", "art"];
for (const service of SERVICES) FLOOR[service] = 5;

const files = readdirSync(PAGE, { recursive: true, encoding: "utf8" })
  .filter((name) => /\.ts$/.test(name) && !/\.(test|d)\.ts$/.test(name))
  .map((name) => join(PAGE, name));

const room = (file) => relative(PAGE, file).split(sep)[0];
/** `tw.ts` lies under every floor, `main.ts` on top of them all. */
const floor = (file) => FLOOR[room(file)] ?? (room(file) === "tw.ts" ? 0 : 8);

const textOf = new Map(files.map((file) => [file, readFileSync(file, "utf8")]));
const targetOf = (file, path) => {
  const target = resolve(dirname(file), path.replace(/\?.*$/, ""));
  return [target, `${target}.ts`, join(target, "index.ts")].find(
    (name) => name.endsWith(".ts") && existsSync(name),
  );
};
const importsOf = new Map(
  files.map((file) => {
    const found = textOf.get(file).matchAll(/^\s*(?:import|export)\b[^"';]*?["'](\.[^"']*)["']/gms);
    return [file, [...found].map(([, path]) => targetOf(file, path)).filter(Boolean)];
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

/** All that a file brings with it. */
const reach = (file, seen = new Set([file])) => {
  for (const target of importsOf.get(file) ?? []) {
    if (!seen.has(target)) reach(target, seen.add(target));
  }
  return seen;
};
const first = reach(join(PAGE, "main.ts"));

const homes = new Map();
for (const [file, text] of textOf) {
  for (const [, name] of text.matchAll(/^TW\.(\w+) = /gm)) homes.set(name, file);
}
/** The file in which a module's member is made; nothing for one that others add to it. */
const makerOf = (home, member) => {
  const text = textOf.get(home);
  if (!new RegExp(`^  (?:${member}[,(:]|\\w+: ${member},)`, "m").test(text)) return undefined;
  const imported = new RegExp(`^import \\{[^}]*\\b${member}\\b[^}]*\\} from "(\\.[^"]*)"`, "m");
  const [, path] = imported.exec(text) ?? [];
  return path ? targetOf(home, path) : home;
};

/** `TW.items?.weightOf` and `const { items } = TW; … items.weightOf`. */
function* asksOf(text) {
  yield* text.matchAll(/\bTW\.(\w+)\??\.(\w+)/g);
  for (const [, names] of text.matchAll(/^ *const \{ ([\w, ]+) \} = TW;/gm)) {
    yield* text.matchAll(new RegExp(`\\b(${names.replaceAll(", ", "|")})\\??\\.(\\w+)`, "g"));
  }
}

for (const [file, text] of textOf) {
  for (const [asked, name, member] of asksOf(text)) {
    const home = homes.get(name);
    if (!home || home === file || (first.has(file) && !first.has(home))) continue;
    // A service may be wrapped: friends' moves go to their host, a studio draws other portraits.
    // It also works where no page can show its notices.
    const isNotice = SERVICES.includes(room(file)) && room(home) === "kit";
    if (SERVICES.includes(room(home)) || isNotice) continue;
    const isBelow = room(home) === room(file) || floor(home) < floor(file);
    const maker = isBelow && makerOf(home, member);
    if (!maker || reach(maker).has(file)) continue;
    faults.push(`${show(file)} asks for ${asked}, which it can import from ${show(maker)}`);
  }
}

for (const fault of faults) console.error(fault);
console.log(`floors: ${files.length} files, ${faults.length} faults`);
process.exit(faults.length ? 1 : 0);
