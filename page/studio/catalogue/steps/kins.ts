/**
 * The eight kins whose bodies were painted whole: what one step writes for all six of them.
 * `plate` and `uniform` are the collar's cut: both edges, depth, inset.
 */
export interface Kin {
  n: number;
  crop: string;
  /** The version of the skin masks. */
  mask: number;
  plate: Collar;
  uniform: Collar;
  /** What of the arms and the trunk isn't skin, and where the hands are. */
  sleeves: readonly string[];
  hands?: readonly string[];
  /** Bodies whose mask shows the hands without help. */
  withoutHands?: readonly string[];
  /** Hair that hangs from under a helmet: painted for it, or the bare head's; else it is cut. */
  helmetHair?: "sides" | "own";
  /** Long hair painted for each body, in place of the shared picture. */
  ownLongHair?: true;
  /** The short beard is never drawn over them. */
  hasTusks?: true;
  bald?: true;
}

type Collar = readonly [left: number, right: number, depth: number, inset: number];

const BELOW_THE_HANDS = "M0 950H1024V1536H0Z";

export const KINS: Readonly<Record<string, Kin>> = {
  halfling: {
    n: 8,
    crop: "200 -80 624 624",
    mask: 3,
    plate: [393, 631, 262, 28],
    uniform: [393, 631, 262, 28],
    sleeves: ["M165 500H397V705H317L245 686H165Z", "M607 500H841V690H761L687 706H607Z"],
    hands: ["M200 850H300V945H200Z", "M720 850H820V945H720Z"],
    withoutHands: [
      "halfling_f_skinny",
      "halfling_f_medium",
      "halfling_f_heavyset",
      "halfling_m_skinny",
      "halfling_m_heavyset",
    ],
    helmetHair: "own",
    ownLongHair: true,
  },
  gnome: {
    n: 13,
    crop: "180 -80 664 664",
    mask: 2,
    plate: [387, 623, 315, 28],
    uniform: [387, 623, 315, 28],
    sleeves: ["M155 550H365V807H295L225 785H155Z", "M657 550H875V784H805L727 807H657Z"],
    hands: ["M218 820H310V960H218Z", "M715 820H810V960H715Z"],
    withoutHands: ["gnome_f_heavyset"],
    helmetHair: "sides",
    ownLongHair: true,
  },
  halfelf: {
    n: 15,
    crop: "240 -55 544 544",
    mask: 2,
    plate: [419, 605, 212, 28],
    uniform: [419, 605, 192, 28],
    sleeves: ["M202 500H385V699H315L272 681H202Z", "M631 500H817V685H747L701 705H631Z"],
    hands: ["M260 755H326V875H260Z", "M698 750H764V876H698Z"],
    withoutHands: ["halfelf_f_medium"],
    helmetHair: "sides",
  },
  orc: {
    n: 17,
    crop: "240 -55 544 544",
    mask: 2,
    plate: [412, 598, 208, 28],
    uniform: [417, 607, 228, 20],
    sleeves: [
      "M202 450H385V699H315L272 681H202Z",
      "M631 450H817V685H747L701 705H631Z",
      BELOW_THE_HANDS,
    ],
    helmetHair: "sides",
    hasTusks: true,
  },
  halforc: {
    n: 18,
    crop: "240 -55 544 544",
    mask: 2,
    plate: [412, 598, 208, 28],
    uniform: [417, 607, 228, 20],
    sleeves: [
      "M202 450H385V699H315L272 681H202Z",
      "M631 450H817V685H747L701 705H631Z",
      BELOW_THE_HANDS,
      "M330 450H690V1536H330Z",
    ],
    hands: ["M260 755H326V875H260Z", "M698 750H764V876H698Z"],
    helmetHair: "sides",
    hasTusks: true,
  },
  tiefling: {
    n: 19,
    crop: "245 -45 534 534",
    mask: 1,
    plate: [424, 600, 256, 28],
    uniform: [424, 600, 256, 28],
    sleeves: [
      "M202 500H385V699H315L272 681H202Z",
      "M631 500H817V685H747L701 705H631Z",
      BELOW_THE_HANDS,
    ],
  },
  goliath: {
    n: 20,
    crop: "240 -55 544 544",
    mask: 3,
    plate: [412, 612, 212, 28],
    uniform: [412, 612, 253, 50],
    sleeves: [
      "M202 450H385V699H335L252 681H202Z",
      "M631 450H817V685H767L681 705H631Z",
      BELOW_THE_HANDS,
      "M350 450H675V1536H350Z",
    ],
    hands: ["M260 755H326V875H260Z", "M698 750H764V876H698Z"],
    helmetHair: "sides",
  },
  dragonborn: {
    n: 21,
    crop: "285 -75 500 500",
    mask: 3,
    plate: [442, 615, 218, 0],
    uniform: [405, 655, 285, 45],
    sleeves: ["M330 350H700V1200H330Z", BELOW_THE_HANDS],
    bald: true,
  },
};

/** How far down the Dragonborn's full-width band reaches, and the depth of their collars. */
export const DRAGONBORN: Readonly<Record<string, readonly [number, number]>> = {
  dragonborn_f_skinny: [700, 285],
  dragonborn_f_medium: [710, 295],
  dragonborn_f_heavyset: [705, 280],
  dragonborn_m_skinny: [725, 295],
  dragonborn_m_medium: [747, 290],
  dragonborn_m_heavyset: [730, 275],
};
