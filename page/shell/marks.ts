/**
 * What the frame's look depends on, as marks of its own. Asked by `:has()` in the styles, every
 * piece of a streamed reply would make the browser look through the whole page again.
 */
export function markFrame(content: Element, screen: string): void {
  const frame = document.getElementById("frame");
  if (!frame) return;
  frame.dataset.screen = screen;
  const marks = {
    // A fight's "Play Odo" is no list of heroes: the header's would come and go with the turns.
    "shows-heroes": !!content.querySelector("[data-hero]:not(.call *), .story-party"),
    fighting: !!content.querySelector(".fighting-now"),
    alerted: !!frame.querySelector("#alerts > .alert"),
    "alert-glows": !!frame.querySelector("#alerts .ember"),
    "danger-told": !!content.querySelector(".danger-call"),
    "in-danger": !!content.querySelector(".danger-call, .death-saves"),
  };
  for (const [mark, isOn] of Object.entries(marks)) frame.classList.toggle(mark, isOn);
  if (screen !== "story") frame.classList.remove("with-margin");
}
