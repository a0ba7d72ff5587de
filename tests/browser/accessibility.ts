import { createRequire } from "node:module";
import type { Page } from "@playwright/test";

declare global {
  interface Window {
    axe: typeof import("axe-core");
  }
}

const source = createRequire(import.meta.url).resolve("axe-core/axe.min.js");

/** Before the page is opened: its own policy would refuse the checker afterwards. */
export function bringChecker(page: Page): Promise<unknown> {
  return page.addInitScript({ path: source });
}

/** What the automatic check finds, each fault with the element it was found in. */
export function accessFaults(page: Page): Promise<string[]> {
  return page.evaluate(async () => {
    // Contrast is told of plain colours only: over a picture or a gradient the checker is silent.
    const plain = new CSSStyleSheet();
    plain.replaceSync(
      "* { background-image: none !important } ::before, ::after { content: none !important }",
    );
    document.adoptedStyleSheets = [plain];
    const { violations } = await window.axe.run();
    document.adoptedStyleSheets = [];
    return violations.flatMap(({ id, nodes }) =>
      nodes.map(({ html, failureSummary }) => `${id}: ${html} ${failureSummary}`),
    );
  });
}
