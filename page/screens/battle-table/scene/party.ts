import { CanvasTexture } from "three";
import { report } from "../../../basics/report";
import { cardPicture } from "../art/picture";
import type { Picture } from "../art/standee";
import { sharp } from "./mat";
import { dress, type Miniature, makeMiniature, mark, remove } from "./miniature";
import type { Table } from "./stage";

/** Cards printed between two pictures: forty at once would hold the page up. */
const PRINTED = 8;

/** Everybody of the fight has a miniature on their square, and nobody else. */
export function stand(on: Table): void {
  const { fighters, campaign } = on.fight;
  const here = new Map(fighters.map(({ row }) => [row.id, row.name]));
  for (const [id, mini] of on.minis) {
    // In another campaign, the same name may have another face.
    if (here.get(id) === mini.name && on.framed === campaign) continue;
    remove(mini);
    on.minis.delete(id);
  }
  for (const fighter of fighters) {
    const { row, at } = fighter;
    let mini = on.minis.get(row.id);
    if (!mini) {
      mini = makeMiniature(fighter);
      on.minis.set(row.id, mini);
      on.bare.push(mini);
      on.scene.add(mini.figure);
    }
    mark(mini, fighter);
    if (row.id !== on.held) mini.at.set(at.x, 0, at.y);
  }
}

function print(on: Table, mini: Miniature, picture: Picture): void {
  // Its picture came after it had left the table.
  if (on.minis.get(mini.id) !== mini) return;
  dress(mini, sharp(new CanvasTexture(picture)));
  const fighter = on.fight.fighters.find(({ row }) => row.id === mini.id);
  if (fighter) mark(mini, fighter);
  on.wake();
}

/** Prints the next few cards. */
export function printNext(on: Table): void {
  for (const mini of on.bare.splice(0, PRINTED)) {
    const { row } = on.fight.fighters.find((one) => one.row.id === mini.id) ?? {};
    const picture = row && cardPicture(on.fight.state, row);
    if (picture instanceof Promise) picture.then((come) => print(on, mini, come)).catch(report);
    else if (picture) print(on, mini, picture);
  }
}
