import { clamp } from "../../basics/numbers";

export const LEAST_WIDTH = 900;
/** So close to the window's own width, the player means all of it. */
const NEARLY_FULL = 4;

const TITLE = "Drag to make the page wider or narrower · double-click for Normal";

/** The frame stands in the middle: it is twice as wide as the pointer is far from there. */
function widthAt({ clientX }: PointerEvent): number {
  const width = Math.round(2 * Math.abs(clientX - innerWidth / 2));
  return clamp(width, LEAST_WIDTH, innerWidth);
}

function edge(side: "left" | "right", set: (width: string | number) => void): HTMLElement {
  const handle = document.createElement("div");
  handle.className = `frame-edge ${side}`;
  handle.title = TITLE;
  handle.setAttribute("role", "separator");
  handle.setAttribute("aria-orientation", "vertical");
  let width = 0;
  handle.onpointerdown = ({ pointerId }) => {
    width = 0;
    handle.setPointerCapture(pointerId);
  };
  handle.onpointermove = (event) => {
    if (!handle.hasPointerCapture(event.pointerId)) return;
    width = widthAt(event);
    document.documentElement.style.setProperty("--frame-w", `${width}px`);
  };
  // Comes for a release as well as for a press that the system takes away.
  handle.onlostpointercapture = () => {
    if (width) set(width >= innerWidth - NEARLY_FULL ? "full" : width);
  };
  handle.ondblclick = () => set("normal");
  return handle;
}

/** Gives the page two edges to drag; the style sheet keeps them at the sides of the frame. */
export function addEdges(set: (width: string | number) => void): void {
  document.getElementById("frame")?.append(edge("left", set), edge("right", set));
}
