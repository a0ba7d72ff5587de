import { TW } from "../tw";

export function isGuest(): boolean {
  return TW.coop?.role === "guest";
}

/** At a friend's table the host's app does it: true when the button was pressed there. */
export function asGuest(button: string, details?: object): boolean {
  if (!isGuest()) return false;
  TW.coop?.act(button, details);
  return true;
}
