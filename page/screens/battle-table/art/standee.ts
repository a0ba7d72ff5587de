/*
 * Draws the card of a miniature, 256 by 384 pixels, in layers from back to front: firelight, then
 * a picture, a foe's figure or a hero's initial, then a foe's mark, the name plate and the
 * coloured edge. The layers share one brush, so settings such as font, shadow and alignment carry
 * over from one to the next unless they are set back.
 */
import { type Figure, figureFor } from "../../../art/figures";
import { isFoe } from "../../../campaign/figures/combatants";
import type { Combatant } from "../../../campaign/record";
import { SIDE } from "../fight";

type Brush = CanvasRenderingContext2D;
/** The letter or number that several foes of a name get. */
const OWN_MARK = /^(.*\S)\s+([A-Z]|\d{1,2})$/;

export type Picture = HTMLImageElement | HTMLCanvasElement;

const [WIDTH, HEIGHT] = [256, 384];
const EDGE = 9;
/**
 * The plate ends at the card's foot, 310 + 74 = 384, with its text in the middle. A name of 232
 * leaves 12 pixels free on either side.
 */
const PLATE = { top: 310, height: 74, text: 347, most: 232 };
const PLAIN = "Inter, system-ui, sans-serif";
/** A long name is written smaller first, and cut then. */
const NAME_SIZES = [28, 25, 22];
const LETTER_FONT = "700 150px Cinzel, Georgia, serif";

const GLOW = { hero: ["#6b3a18", "#1d110a"], foe: ["#a03a1c", "#210d08"] } as const;

type Side = keyof typeof SIDE;
const sideOf = (one: Combatant): Side => (isFoe(one) ? "foe" : "hero");

/** Firelight behind whoever stands there. */
function backdrop(brush: Brush, side: Side): void {
  const fire = brush.createRadialGradient(128, 150, 10, 128, 170, 230);
  fire.addColorStop(0, GLOW[side][0]);
  fire.addColorStop(1, GLOW[side][1]);
  brush.fillStyle = fire;
  brush.fillRect(0, 0, WIDTH, HEIGHT);
}

/** Covers the window above the name. */
function picture(brush: Brush, image: Picture): void {
  // The larger scale leaves no gap. A picture of 300 by 300 grows to 310 by 310 and loses 27
  // pixels left and right. It hangs from the top, so whatever is too tall ends up under the name
  // plate.
  const scale = Math.max(WIDTH / image.width, PLATE.top / image.height);
  const [width, height] = [image.width * scale, image.height * scale];
  brush.drawImage(image, (WIDTH - width) / 2, 0, width, height);
}

function initial(brush: Brush, name: string, side: Side): void {
  brush.fillStyle = SIDE[side];
  brush.font = LETTER_FONT;
  // An empty name has no first letter and shows a question mark.
  const [letter = "?"] = name.trim().toUpperCase();
  brush.fillText(letter, 128, 168);
}

/** The right half, and the same again on the left. */
function mirrored(brush: Brush, paint: () => void): void {
  for (const direction of [1, -1]) {
    brush.save();
    // A figure's own zero lies on the card's middle line. Its point (10, 20) lands at x 155.5 and,
    // mirrored, at 100.5, both at y 91.
    brush.translate(128, 36);
    brush.scale(2.75 * direction, 2.75);
    paint();
    brush.restore();
  }
}

function figure(brush: Brush, { body, hollow, pale, eye }: Figure): void {
  const fill = (path: string, color: string): void => {
    brush.fillStyle = color;
    mirrored(brush, () => brush.fill(new Path2D(path)));
  };
  brush.strokeStyle = "#ff8a4a";
  // The scale of mirrored() applies to the line too, making it 6.6 pixels wide. The fill then
  // covers its inner half.
  brush.lineWidth = 2.4;
  // A part is outlined and filled before the next one, so later parts lie over earlier ones. The
  // last is painted in the brighter brown.
  body.forEach((path, place) => {
    // The fire behind it draws its edge.
    mirrored(brush, () => brush.stroke(new Path2D(path)));
    fill(path, place === body.length - 1 ? "#2e120d" : "#1f0c09");
  });
  if (hollow) fill(hollow, "#0d0504");
  if (pale) fill(pale, "#e8c9a0");
  if (eye) eyes(brush, eye);
}

function eyes(brush: Brush, [x, y, size]: NonNullable<Figure["eye"]>): void {
  const shape = new Path2D();
  shape.ellipse(x, y, 1.25 * size, 0.8 * size, -0.25, 0, 2 * Math.PI);
  brush.shadowColor = "#ff7a2a";
  brush.shadowBlur = 16;
  brush.fillStyle = "#ffd08a";
  mirrored(brush, () => brush.fill(shape));
  // Without this the name plate, painted later with the same brush, would glow as well.
  brush.shadowBlur = 0;
}

/** Shortened until it fits: two letters less each time. */
export function fitting(name: string, widthOf: (text: string) => number): string {
  let text = name;
  // The first cut swaps two letters for the ellipsis; a further one takes that sign and one more
  // letter, so SERAFI… becomes SERAF…. It ends at three characters, even if they are still too
  // wide.
  while (text.length > 3 && widthOf(text) > PLATE.most) text = `${text.slice(0, -2)}…`;
  return text;
}

function namePlate(brush: Brush, name: string): void {
  brush.fillStyle = "rgba(10,6,4,0.88)";
  brush.fillRect(0, PLATE.top, WIDTH, PLATE.height);
  brush.fillStyle = "#f4ebe1";
  const whole = name.trim().toUpperCase();
  const widthOf = (text: string): number => brush.measureText(text).width;
  // The loop leaves the brush at the first size that fits, or at 22 when none does. fitting() then
  // measures with that same font.
  for (const size of NAME_SIZES) {
    brush.font = `800 ${size}px ${PLAIN}`;
    if (widthOf(whole) <= PLATE.most) break;
  }
  const text = fitting(whole, widthOf);
  brush.fillText(text, 128, PLATE.text);
}

/** Along the arch that the card is cut to. */
function edge(brush: Brush, side: Side): void {
  brush.strokeStyle = SIDE[side];
  brush.lineWidth = 2 * EDGE;
  brush.beginPath();
  // The shape is twice as high as the card, so only its upper arch and sides show. Half of the
  // line falls outside the canvas, which leaves 9 pixels, and the foot gets its own bar.
  brush.roundRect(0, 0, WIDTH, 2 * HEIGHT, WIDTH / 2);
  brush.stroke();
  brush.fillStyle = SIDE[side];
  brush.fillRect(0, HEIGHT - EDGE, WIDTH, EDGE);
}

/** What tells three wolves apart from afar. */
function mark(brush: Brush, own: string): void {
  brush.fillStyle = "#ffe2bd";
  brush.font = `800 64px ${PLAIN}`;
  brush.shadowColor = "black";
  brush.shadowBlur = 10;
  brush.fillText(own, 208, 268);
  brush.shadowBlur = 0;
}

/** The printed card of a miniature; a hero without a picture has the initial. */
export function standeeCanvas(one: Combatant, image?: Picture): HTMLCanvasElement {
  const canvas = document.createElement("canvas");
  // The size comes first, because setting it resets the brush.
  Object.assign(canvas, { width: WIDTH, height: HEIGHT });
  const brush = canvas.getContext("2d", { willReadFrequently: true })!;
  brush.textAlign = "center";
  brush.textBaseline = "middle";
  const side = sideOf(one);
  backdrop(brush, side);
  if (image) picture(brush, image);
  else if (side === "foe") figure(brush, figureFor(one.name));
  else initial(brush, one.name, side);
  // Wolf 3 splits into Wolf for the plate and 3 for the mark. Without a match the whole name is
  // kept, and a hero's name isn't split even if it looks alike.
  const [whole, kind = one.name, own = ""] = OWN_MARK.exec(one.name.trim()) ?? [];
  if (whole && side === "foe") mark(brush, own);
  namePlate(brush, side === "foe" ? kind : one.name);
  edge(brush, side);
  return canvas;
}
