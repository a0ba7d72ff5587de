/*
 * Tests that a redraw changes only what differs and spares what the player is doing. Most tests
 * alter the sample scene or the campaign inside the page, call render and then look at what
 * survived: half-typed text, focus, open boxes, a painted canvas. Others watch the page with an
 * observer to prove that untouched parts stay untouched. The last one checks that foreign text
 * never becomes markup.
 */
import { expect, type Page, test } from "@playwright/test";

declare global {
  interface Window {
    changes: number;
  }
}

test.beforeEach(async ({ page }) => {
  await page.goto("/");
});

/**
 * The change is merged into the scene, so what it doesn't name keeps its earlier value. Without a
 * change the same scene is drawn again.
 */
const redraw = (page: Page, change: Partial<Window["samples"]["scene"]> = {}) =>
  page.evaluate((now) => {
    Object.assign(window.samples.scene, now);
    window.samples.render();
  }, change);

for (const label of ["Town", "Notes"]) {
  test(`a panel that appears above leaves the half-typed ${label} alone`, async ({ page }) => {
    const field = page.getByLabel(label);
    await field.fill("Briar Glen");
    // Moves the caret to the front, away from where a refilled field would put it. "New " and,
    // after the redraw, "Old " then give "New Old Briar Glen" only if the caret stayed in place.
    await field.press("Home");
    await page.keyboard.type("New ");
    // The handle holds the element itself, so a look-alike with the same value is found out. The
    // counter reveals a redraw that takes the focus away for a moment, since leaving an edited
    // field fires a change event.
    const element = await field.evaluateHandle((control) => {
      window.changes = 0;
      control.addEventListener("change", () => window.changes++);
      return control;
    });

    await redraw(page, { news: true });
    await expect(page.getByText("The bridge stands again.")).toBeVisible();
    await page.keyboard.type("Old ");
    await expect(field).toHaveValue("New Old Briar Glen");
    await expect(field).toBeFocused();
    expect(await field.evaluate((now, before) => now === before, element)).toBe(true);
    expect(await page.evaluate(() => window.changes)).toBe(0);

    await page.keyboard.press("Tab");
    // The event must still come, once, when the player really leaves the field.
    expect(await page.evaluate(() => window.changes)).toBe(1);
  });
}

test("typed text reaches neither another hero nor another screen", async ({ page }) => {
  const field = page.locator("#town");
  await field.fill("half a wo");
  await page.evaluate(() => {
    window.samples.get().party = { active: "H-002", heroes: [], usedIds: [] };
    window.samples.render();
  });
  // The new hero sees the recorded name; the draft belonged to the other one.
  await expect(field).toHaveValue("Briar Glen");

  await field.fill("half a wo");
  // The other screen has a field with the same id, which must not inherit the draft.
  await page.evaluate(() => window.samples.go("elsewhere"));
  await expect(field).toHaveValue("");
  expect(await page.evaluate(() => window.samples.TW.trail ?? [])).toEqual([]);
});

test("a redraw in which nothing changed touches nothing, on the page or in the campaign", async ({
  page,
}) => {
  const seen = await page.evaluate(() => {
    const { render, get } = window.samples;
    const state = () => JSON.stringify(get());
    const before = state();
    // The callback can stay empty: takeRecords fetches the waiting records in the same run, before
    // the browser would deliver them.
    const observer = new MutationObserver(() => {});
    const everything = { subtree: true, childList: true, attributes: true, characterData: true };
    observer.observe(document.getElementById("view")!, everything);
    render();
    return { changes: observer.takeRecords().length, same: state() === before };
  });
  expect(seen).toEqual({ changes: 0, same: true });
});

test("of a long list only the changed row is touched, and rows come and go", async ({ page }) => {
  const touched = await page.evaluate(() => {
    const { render, scene } = window.samples;
    const observer = new MutationObserver(() => {});
    // Watches changes of text only. The target is then a text node, so the row is found through
    // its parent.
    observer.observe(document.getElementById("view")!, { subtree: true, characterData: true });
    scene.gone = 7;
    render();
    return observer.takeRecords().map(({ target }) => target.parentElement?.closest("li")?.id);
  });
  // A row that was written twice would be listed twice.
  expect(touched).toEqual(["guest-7"]);

  const rows = page.locator("#guests > li");
  await redraw(page, { guests: 5 });
  await expect(rows).toHaveCount(5);
  await redraw(page, { guests: 9 });
  // The list of patterns checks the number of rows and their order too: from 12 guests down to 5,
  // then up to 9.
  await expect(rows).toHaveText(
    Array.from({ length: 9 }, (_, index) => new RegExp(`Guest ${index}`)),
  );
});

test("a layout hides rows and shows them again though their content is the same", async ({
  page,
}) => {
  // Rows over the cap may remain in the document, so only visible ones are counted. A redraw that
  // skips rows with the same content would leave the hidden ones hidden.
  const rows = page.locator("#guests > li:visible");
  await redraw(page, { cap: 4 });
  await expect(rows).toHaveCount(4);
  await redraw(page, { cap: 100 });
  await expect(rows).toHaveCount(12);
});

test("a tick that no step recorded is gone after the next redraw", async ({ page }) => {
  const tick = page.getByLabel("Guest 3 is a friend");
  // The tick changes the page but not the campaign, so the next redraw sets it back to what is
  // recorded.
  await tick.check();
  await redraw(page);
  await expect(tick).not.toBeChecked();
});

test("each screen's boxes stay as the player left them", async ({ page }) => {
  const inside = page.getByText("A lantern, a hook");
  await page.getByText("On me (12)").click();
  // The new guest changes the count in the box's own heading, so the box has to be known by
  // something other than its words to stay open.
  await redraw(page, { guests: 13 });
  await expect(page.getByText("On me (13)")).toBeVisible();
  await expect(inside).toBeVisible();

  await page.evaluate(() => window.samples.go("elsewhere"));
  await page.evaluate(() => window.samples.go("samples"));
  await expect(inside).toBeVisible();
});

test("a painted canvas keeps its size and its picture", async ({ page }) => {
  const kept = await page.evaluate(() => {
    const canvas = document.querySelector<HTMLCanvasElement>("#sparks")!;
    // Setting the width clears a canvas, even to the same number. A redraw that wrote the
    // attribute again would erase the square.
    canvas.width = 64;
    canvas.getContext("2d")!.fillRect(0, 0, 9, 9);
    window.samples.scene.news = true;
    window.samples.render();
    // Each pixel has four values, the fourth being opacity. The point 4, 4 lies inside the square
    // of 9 by 9 and reads 255; on a cleared canvas it would read 0.
    const [, , , opacity] = canvas.getContext("2d")!.getImageData(4, 4, 1, 1).data;
    return canvas.isConnected && canvas.width === 64 && opacity === 255;
  });
  expect(kept).toBe(true);
});

test("a stranger's markup stays text, and no other code may write any", async ({ page }) => {
  // Parsed as markup, this would end a quoted attribute and add an image whose failed loading sets
  // window.hurt.
  const attack = '"><img src=x onerror="window.hurt = true">';
  await redraw(page, { town: attack });
  await expect(page.locator("#town")).toHaveValue(attack);
  // The error's text is handed back so the test can name the cause. An accepted write returns an
  // empty text and fails the check below.
  const refused = await page.evaluate((text) => {
    window.samples.TW.ui!.toast(text);
    try {
      // biome-ignore lint/plugin: the page's policy must refuse exactly this.
      document.body.innerHTML = text;
      return "";
    } catch (error) {
      return String(error);
    }
  }, attack);
  expect(refused).toContain("TrustedHTML");
  expect(await page.evaluate(() => "hurt" in window)).toBe(false);
});
