import type { IconName } from "../kit/icons";
import { isPhone } from "../kit/phone";
import { type View, visibleViews } from "../kit/views";
import { TW } from "../tw";

export interface Group {
  id: string;
  label: string;
  icon: IconName;
  screens: readonly string[];
}

/** The big buttons at the foot of a phone, and the screens that each of them leads to. */
const GROUPS: readonly Group[] = [
  { id: "story", label: "Story", icon: "book", screens: ["story"] },
  {
    id: "hero",
    label: "Hero",
    icon: "user",
    screens: ["character", "equipment", "inventory", "progression"],
  },
  { id: "fight", label: "Fight", icon: "swords", screens: ["combat"] },
  { id: "world", label: "World", icon: "map", screens: ["map", "world", "chronicle"] },
];

/** A group with those of its screens that the open campaign shows. */
export interface ShownGroup extends Omit<Group, "screens"> {
  views: View[];
}

/** The groups of the open campaign; one without a screen to show is left out. */
export function groupsNow(): ShownGroup[] {
  const shown = visibleViews();
  return GROUPS.map(({ screens, ...group }) => ({
    ...group,
    views: screens.flatMap((id) => shown.find((one) => one.id === id) ?? []),
  })).filter(({ views }) => views.length > 0);
}

export function groupOf(screen: string): ShownGroup | undefined {
  return groupsNow().find(({ views }) => views.some(({ id }) => id === screen));
}

/** The screen last shown in each group. */
const lastIn = new Map<string, string>();

export function noteShown(screen: string): void {
  const group = groupOf(screen);
  if (group) lastIn.set(group.id, screen);
}

/** Where a group's button leads: back to its last screen, or from there to its first. */
export function targetOf(groupId: string, current: string): string | undefined {
  const group = groupsNow().find(({ id }) => id === groupId);
  if (!group) return undefined;
  const last = group.views.find(({ id }) => id === lastIn.get(groupId));
  const isThere = group.views.some(({ id }) => id === current);
  return (isThere ? group.views[0] : (last ?? group.views[0]))?.id;
}

declare module "../tw" {
  interface Modules {
    isPhone(): boolean;
  }
}

TW.isPhone = isPhone;
