/** The studio's drawings, by the processor's time: the machine may have other work. */
import { catalogue } from "../../page/studio/catalogue";
import { picturesOf } from "../../page/studio/catalogue/pictures";
import { cutOut } from "../../studio/cut-out";
import type { Figure } from "./measure";

const CORES = 8;
/** Every so many pictures: each kind of garment is among them. */
const STEP = 23;

export default async function drawings(): Promise<Figure[]> {
  const all = picturesOf(catalogue);
  const some = all.filter((_, index) => index % STEP === 0);
  const begun = process.cpuUsage();
  for (const picture of some) await cutOut(picture);
  const { user, system } = process.cpuUsage(begun);
  const each = (user + system) / 1000 / some.length;
  return [
    { name: "one drawing of the studio", value: each, unit: "ms" },
    {
      name: `all ${all.length} on eight quiet cores`,
      value: (each * all.length) / 1000 / CORES,
      unit: "s",
      goal: "30",
    },
  ];
}
