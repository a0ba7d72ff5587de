/*
 * Holds prose to a table of story texts and the exact markup each must become, from marks and
 * breaks to quotes, escaping and speaker tags.
 */
import { expect, test } from "vitest";
import { prose } from "./prose";

// The rows with 40,000 and 400,000 blanks would expose a pattern that gets slow on long runs; the
// last one expects 40,000 exclamation marks to be cut to 80.
test.each([
  ["The **oak** is *old*.", "<p>The <b>oak</b> is <i>old</i>.</p>"],
  ["*He said **no** again*", "<p><i>He said <b>no</b> again</i></p>"],
  ["5 * 3 is 15", "<p>5 * 3 is 15</p>"],
  ["One\n\n\n\nTwo\nThree\n", "<p>One</p><p>Two<br>Three</p>"],
  ["One\r\n \r\nTwo", "<p>One</p><p>Two</p>"],
  ['[[Old Bessa]] "Mind the cat." [[Ta', "<p>“Mind the cat.”</p>"],
  [
    "<img src=x> ![a map](https://x.example/y.png)",
    "<p>&lt;img src=x&gt; ![a map](https://x.example/y.png)</p>",
  ],
  [
    `"It's the keepers' bell," he said, "*ours*." <a href="x" title="y">`,
    "<p>“It’s the keepers&#39; bell,” he said, “<i>ours</i>.” &lt;a href=&quot;x&quot; title=&quot;y&quot;&gt;</p>",
  ],
  ["", ""],
  [`One${" ".repeat(40_000)}two`, `<p>One${" ".repeat(40_000)}two</p>`],
  [`One${" ".repeat(400_000)}\n \nTwo`, "<p>One</p><p>Two</p>"],
  [`Bang${"!".repeat(40_000)}`, `<p>Bang${"!".repeat(80)}</p>`],
])("%j is told as markup", (text, markup) => {
  expect(prose(text).text).toBe(markup);
});
