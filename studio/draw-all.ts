import { createHash } from "node:crypto";
import { mkdirSync, readdirSync, rmSync, statSync, writeFileSync } from "node:fs";
import { availableParallelism } from "node:os";
import { join } from "node:path";
import { catalogue } from "../page/studio/catalogue";
import { type Picture, picturesOf } from "../page/studio/catalogue/pictures";
import { cutOut, WRITTEN } from "./cut-out";
import { type Drawing, drawingOf } from "./drawings";
import { packsOf } from "./packs";
import { type Cuts, readCuts, TABLES, writeTables } from "./tables";

interface Job {
  picture: Picture;
  drawing: Drawing;
  file: string;
}

/**
 * A drawing's name tells what is on it: browsers may keep it for good, and a painter who changes
 * something causes just those pictures to be drawn again.
 */
function jobOf(picture: Picture): Job {
  const drawing = drawingOf(picture);
  const { transform = "", width, height } = picture;
  const content = JSON.stringify([drawing, transform, width, height, WRITTEN]);
  const hash = createHash("sha256").update(content).digest("hex").slice(0, 10);
  return { picture, drawing, file: picture.file.replace(/\.png$/, `-${hash}.webp`) };
}

/** Often enough that little is lost when somebody stops it half way. */
const SAVED_EVERY = 100;

/** Draws what the catalogue names and the folder lacks; tells how many that were. */
export async function drawAll(folder: string, pictures = picturesOf(catalogue)): Promise<number> {
  mkdirSync(folder, { recursive: true });
  const known = readCuts(folder);
  const there = new Set(readdirSync(folder));
  const jobs = pictures.map(jobOf);
  const cuts: Cuts = {};
  const missing = jobs.filter(({ picture, file }) => {
    const before = known[picture.file];
    if (before?.file !== file || !there.has(file)) return true;
    cuts[picture.file] = before;
    return false;
  });
  const save = (): void => {
    const drawn = jobs.filter(({ picture }) => cuts[picture.file]);
    const withSizes = drawn.map((job) => ({
      ...job,
      bytes: statSync(join(folder, job.file)).size,
    }));
    writeTables(folder, cuts, packsOf(withSizes));
  };

  if (missing.length) console.log(`Drawing ${missing.length} pictures for the studio …`);
  const queue = missing.values();
  let drawn = 0;
  const work = async (): Promise<void> => {
    for (const { picture, drawing, file } of queue) {
      const { data, place } = await cutOut(picture, drawing);
      writeFileSync(join(folder, file), data);
      cuts[picture.file] = { file, ...place };
      if (++drawn % SAVED_EVERY === 0) save();
    }
  };
  await Promise.all(Array.from({ length: availableParallelism() }, work));
  save();

  const wanted = new Set([TABLES, ...jobs.map(({ file }) => file)]);
  for (const name of there) if (!wanted.has(name)) rmSync(join(folder, name));
  return drawn;
}
