const PHONE = matchMedia("(max-width: 640px)");

export function isPhone(): boolean {
  return PHONE.matches;
}

/** Calls when the window becomes as narrow as a phone's, or wider again; gives what ends that. */
export function onPhoneChange(listener: () => void): () => void {
  PHONE.addEventListener("change", listener);
  return () => PHONE.removeEventListener("change", listener);
}
