/** Where the open tray would lie: nothing of the page may be pressed there while it is open. */
const TRAY = { width: 410, height: 680 };
const PHONE = "(max-width: 640px)";

export const isPhone = (): boolean => globalThis.matchMedia?.(PHONE).matches ?? false;

/** True where the tray would cover what the hero can do next: the result then stands by itself. */
export function coversPlay(): boolean {
  if (isPhone()) return true;
  const [left, top] = [innerWidth - TRAY.width, innerHeight - TRAY.height];
  return [...document.querySelectorAll("#view button:enabled")].some((button) => {
    const box = button.getBoundingClientRect();
    return box.width > 0 && box.right > left && box.bottom > top && box.top < innerHeight;
  });
}
