/*
 * Takes the account window through signing up, signing in, a forgotten password, a server out of
 * reach and use by keyboard. `signUp` opens the page, creates an account whose email is made from
 * the username, and declines the wizard that follows, so that a test can go on from a signed-in
 * page. The test of the forgotten password also reads the file in the game's data folder that
 * receives the letters.
 */
import { readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, type Locator, type Page } from "@playwright/test";
import { accessFaults, bringChecker } from "./accessibility";
import { test } from "./game";
import { declineWizard } from "./playing";

const password = "lantern light";

/**
 * A locator is looked up anew at each use, so one taken before a reload still works after it.
 */
const gate = (page: Page) => page.getByRole("dialog", { name: /^Welcome/ });
/**
 * Without `exact`, "Sign in" would also match a button such as "Save and sign in", since names are
 * otherwise compared by part and without regard to case.
 */
const press = (within: Page | Locator, name: string) =>
  within.getByRole("button", { name, exact: true }).click();

async function signUp(page: Page, username: string): Promise<void> {
  await page.goto("/");
  const entrance = gate(page);
  await entrance.getByLabel("Username").fill(username);
  await entrance.getByLabel("Email").fill(`${username}@example.org`);
  await entrance.getByLabel("Password").fill(password);
  await entrance.getByLabel("Password").press("Enter");
  await expect(entrance).toBeHidden();
  await declineWizard(page);
}

test("a new player signs up, comes back signed in, signs out and in again", async ({ page }) => {
  await page.goto("/");
  const name = gate(page).getByLabel("Username");
  // A name of nothing but spaces has to be refused just as an empty one would be.
  await name.fill("   ");
  await name.press("Enter");
  await expect(gate(page).getByRole("alert")).toHaveText(/^Pick a username/);

  await signUp(page, "Mira");
  await expect(page.getByText(/^Account created\. Your username is Mira/)).toBeVisible();
  await page.reload();
  await expect(page.getByRole("button", { name: "@Mira" })).toBeVisible();
  // Asks for the window outright: for a player who is signed in it must still stay hidden.
  await page.evaluate(() => window.TW.cloud?.gate?.());
  await expect(gate(page)).toBeHidden();

  await page.goto("/#/settings");
  await press(page, "Sign out");
  await expect(page.getByRole("button", { name: "@Mira" })).toBeHidden();
  await page.reload();
  const entrance = gate(page);
  await entrance.getByRole("tab", { name: "Sign in" }).click();
  await entrance.getByLabel("Email or username").fill("Mira");
  // A wrong password comes first, to see that the refusal leaves the username in its field and
  // only the password has to be typed again.
  await entrance.getByLabel("Password").fill("candle light");
  await press(entrance, "Sign in");
  await expect(entrance.getByRole("alert")).toHaveText(/do not match/);
  await expect(entrance.getByLabel("Email or username")).toHaveValue("Mira");
  await entrance.getByLabel("Password").fill(password);
  await press(entrance, "Sign in");
  await expect(page.getByText("Welcome back, Mira!")).toBeVisible();
  await expect(entrance).toBeHidden();
});

test("a forgotten password is replaced with the code from the letter", async ({ page, game }) => {
  await signUp(page, "Bran");
  await page.evaluate(() => window.TW.cloud?.signOut());
  await page.reload();
  await gate(page).getByRole("tab", { name: "Sign in" }).click();
  await press(page, "Forgot your password?");
  await page
    .getByRole("dialog", { name: "Reset your password" })
    .getByLabel("Email")
    .fill("bran@example.org");
  // Filling the field has left the focus in it, so Enter sends the form.
  await page.keyboard.press("Enter");

  const dialog = page.getByRole("dialog", { name: "Enter your code" });
  const letters = () => readFileSync(join(game.dataFolder, "outbox.txt"), "utf8");
  // The letter arrives some time after the request. `toPass` tries again after any error, also
  // while the file does not exist yet and reading it throws.
  await expect(async () => expect(letters()).toContain("To: bran@example.org")).toPass();
  // The `s` flag lets the dot run across line ends, and the lazy `.*?` stops at the first code
  // after Bran's address.
  const code = /To: bran@.*?Your code is (\d{6})/s.exec(letters())![1]!;
  await dialog.getByLabel("6-digit code").fill(code);
  await dialog.getByLabel("New password").fill("candle light");
  await press(page, "Save and sign in");
  await expect(gate(page)).toBeHidden();
  await expect(page.getByRole("button", { name: "@Bran" })).toBeVisible();
});

test("without its server the game plays on", async ({ page }) => {
  // Set before the page is opened, so that its very first requests fail too.
  await page.route("**/api/**", (route) => route.abort());
  await page.goto("/");
  await expect(page.locator("#boot")).toBeHidden();
  await declineWizard(page);
  expect(await page.evaluate(() => window.TW.cloud?.gate?.())).toBe("in");
  // The pattern above matches any host, so calls to this server's `/api/` paths are cut off as
  // well. With a server chosen, the answer changes from "in" to "offline".
  await page.evaluate(() => window.TW.prefs?.set({ cloudServer: "https://lantern.example" }));
  expect(await page.evaluate(() => window.TW.cloud?.gate?.())).toBe("offline");
  await page.getByRole("button", { name: "Settings" }).first().click();
  await expect(page.getByRole("heading", { name: "Settings" })).toBeVisible();
  await expect(gate(page)).toBeHidden();
});

test("the window is accessible and keeps the page behind it out of reach", async ({ page }) => {
  // Halfway through its fading in, nothing has enough contrast.
  await page.emulateMedia({ reducedMotion: "reduce" });
  await bringChecker(page);
  await page.goto("/");
  const entrance = gate(page);
  await expect(entrance.getByLabel("Username")).toBeFocused();
  expect(await accessFaults(page)).toEqual([]);
  // Escape must not close the window: the steps below still need it.
  await page.keyboard.press("Escape");
  for (let count = 0; count < 12; count++) {
    await page.keyboard.press("Tab");
    // A string is evaluated in the page as an expression. Focus on the body passes; only an
    // element outside every dialog fails.
    const outside =
      "document.activeElement !== document.body && !document.activeElement.closest('dialog')";
    expect(await page.evaluate(outside)).toBe(false);
  }
  await entrance.getByRole("tab", { name: "Sign in" }).click();
  await press(page, "Forgot your password?");
  await expect(page.getByLabel("Email", { exact: true })).toBeFocused();
  expect(await accessFaults(page)).toEqual([]);
});
