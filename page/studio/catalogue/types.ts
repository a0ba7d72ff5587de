/**
 * The studio's catalogue: which bodies there are, what each of them can wear, and where every
 * picture lies. All places are in the units of the full picture, 1024 wide and 1536 high.
 */
export type Presentation = "feminine" | "masculine";
export type Build = "skinny" | "medium" | "heavyset";

/** What is worn over a body, in the order in which a body's record lists it. */
export const LAYERS = ["clothing", "hair", "beard", "head", "accessories"] as const;
export type Layer = (typeof LAYERS)[number];

/** Middle and radii. */
export type Ellipse = readonly [x: number, y: number, rx: number, ry: number];
export type Slopes = readonly [red: number, green: number, blue: number];
export type Era = "fantasy" | "modern" | "all";

export interface Shadow {
  dx: number;
  dy: number;
  blur: number;
  opacity: number;
}

/** A picture with its place: "translate(x y) scale(sx sy)", from its own frame to the full one. */
export interface Placed {
  file: string;
  transform: string;
}

/** How one item lies on one body. What it leaves open, the item's own record says. */
export interface Placement {
  file?: string;
  transform?: string;
  /** The picture's own frame; 1024 by 1536 when left out. */
  width?: number;
  height?: number;
  /** The area of the full picture in which this layer isn't drawn. */
  clipOut?: string;
  /** Drawn only inside the body's outline; or only so above this height. */
  bodySilhouette?: true;
  bodySilhouetteAbove?: number;
  era?: Era;
  /** Headgear that hides hair: what it cuts away, or the hair painted to fall from under it. */
  coversHair?: boolean;
  hairClip?: string;
  hairLayers?: Record<string, Placed>;
  shadow?: Shadow;
  /** An extra that lies over the headgear. */
  overHead?: true;
  /** An outfit in place of the clothes painted on the body, with the skin that it hides and shows. */
  replacesOutfit?: true;
  skinOcclusion?: readonly string[];
  neckSkin?: { file: string; bounds: Ellipse };
  /** The tint of hair or beard while its colour is the one it was painted in. */
  naturalTint?: Slopes;
}

export interface Item extends Placement {
  label: string;
  /** An extra that needs one of these on the head. */
  requiresHead?: readonly string[];
}

export interface Skin {
  label: string;
  color?: string;
  custom?: true;
}

export interface Color {
  label: string;
  /** Slopes for the greyed picture, and what is added after them. */
  rgb?: Slopes;
  lift?: number;
  swatch?: string;
  custom?: true;
}

export interface Scene {
  label: string;
  era: Era;
  eras?: readonly string[];
  kind?: "scene";
  file?: string;
  width?: number;
  height?: number;
}

/** The body painted in another skin; the colour is that of its painted skin. */
export interface Complexion {
  file: string;
  reference?: string;
}

/** Where the body's picture shows skin, and which colour it has there. */
export interface SkinMask {
  file: string;
  reference: string;
  preserveGrey?: true;
  lips?: Ellipse;
  eyeRims?: readonly Ellipse[];
  exclude?: readonly Ellipse[];
  include?: readonly string[];
  excludePaths?: readonly string[];
}

export interface Body {
  label: string;
  ancestry: string;
  sex: Presentation;
  build: Build;
  file: string;
  /** The view box of head and shoulders: "x y width height". */
  crop: string;
  hidden?: true;
  layers: Partial<Record<Layer, Record<string, Placement>>>;
  skinMask?: SkinMask;
  complexions?: Record<string, Complexion>;
}

export interface Catalogue extends Record<Layer, Record<string, Item>> {
  body: Record<string, Body>;
  skin: Record<string, Skin>;
  colors: Record<string, Color>;
  background: Record<string, Scene>;
}
