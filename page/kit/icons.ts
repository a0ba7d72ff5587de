import {
  Anvil,
  BookOpen,
  Box,
  Check,
  ChevronDown,
  Clock,
  Coins,
  Copy,
  Download,
  Feather,
  Flame,
  Globe,
  Hammer,
  Heart,
  House,
  type IconNode,
  Link,
  Map as MapIcon,
  Menu,
  Mic,
  Minus,
  Moon,
  Pencil,
  Play,
  Plus,
  ScrollText,
  Search,
  Settings,
  Shield,
  ShoppingBag,
  SkipForward,
  Star,
  Sun,
  Swords,
  Trash,
  Trophy,
  Undo2,
  Upload,
  User,
  X,
  Zap,
} from "lucide";
import { has } from "../basics/data";
import { Markup } from "../basics/markup";
import { report } from "../basics/report";

/** The kit's words for the drawings: only what stands here is in the program. */
const ICONS = {
  home: House,
  user: User,
  swords: Swords,
  bag: ShoppingBag,
  anvil: Anvil,
  scroll: ScrollText,
  coins: Coins,
  trophy: Trophy,
  map: MapIcon,
  book: BookOpen,
  link: Link,
  plus: Plus,
  minus: Minus,
  edit: Pencil,
  trash: Trash,
  undo: Undo2,
  clock: Clock,
  flame: Flame,
  shield: Shield,
  heart: Heart,
  moon: Moon,
  sun: Sun,
  search: Search,
  copy: Copy,
  download: Download,
  upload: Upload,
  check: Check,
  x: X,
  dice: Box,
  bolt: Zap,
  hammer: Hammer,
  gear: Settings,
  play: Play,
  menu: Menu,
  chev: ChevronDown,
  mic: Mic,
  next: SkipForward,
  star: Star,
  globe: Globe,
  feather: Feather,
} as const;

export type IconName = keyof typeof ICONS;
export const ICON_NAMES = Object.keys(ICONS) as IconName[];

const LOOK =
  'class="icon" viewBox="0 0 24 24" fill="none" stroke="currentColor" stroke-width="1.8" stroke-linecap="round" stroke-linejoin="round" aria-hidden="true"';

const drawn = new Map<string, Markup>();

/** The strokes of a drawing, without the picture around them. */
export function strokes(node: IconNode): string {
  return node
    .map(([tag, attributes]) => {
      const given = Object.entries(attributes).map(([key, value]) => ` ${key}="${value}"`);
      return `<${tag}${given.join("")}/>`;
    })
    .join("");
}

function drawing(name: IconName): string {
  // A name from elsewhere than our own markup may be any text.
  if (!has(ICONS, name)) {
    report(new Error(`The kit has no icon "${name}".`));
    return "";
  }
  return strokes(ICONS[name]);
}

/** A line icon in the colour of the text around it; an unknown name draws nothing. */
export function icon(name: IconName): Markup {
  const known = drawn.get(name) ?? new Markup(`<svg ${LOOK}>${drawing(name)}</svg>`);
  drawn.set(name, known);
  return known;
}
