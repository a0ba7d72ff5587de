import { native } from "../campaign/saves/native";
import { TW } from "../tw";

const MARK = "✦ ";

function seen(): void {
  TW.unseenReply = false;
  document.title = document.title.replace(MARK, "");
}

/** Tells a player who looks elsewhere that a reply has come. */
function attention(): void {
  if (document.hasFocus()) return;
  const bridge = native();
  if (bridge) {
    bridge.attention?.();
  } else if (!TW.unseenReply) {
    TW.unseenReply = true;
    document.title = MARK + document.title;
    window.addEventListener("focus", seen, { once: true });
  }
}

TW.attention = attention;
