/*
 * Checks the small helpers that turn values into markup or text, by comparing the strings they
 * give. Markup objects go through `String` first. The cases lean on the edges: missing values,
 * numbers out of range, and names that an object only inherits.
 */
import { describe, expect, it, vi } from "vitest";
import { type IconName, icon } from "./icons";
import { bar, esc, gp, qty, t, tag, tidy } from "./pieces";

describe("pieces of markup", () => {
  it.each([
    ["abcDefGhi", "abc Def Ghi"],
    ["metThorn,paid5gp", "met Thorn, paid 5gp"],
    ["a;b", "a; b"],
    ["rope(long)3days", "rope(long)3 days"],
    ["iPhone and 1,000 gp", "iPhone and 1,000 gp"],
    ["two   blanks", "two blanks"],
    [null, ""],
    [0, "0"],
  ])("re-spaces %j as %j", (text, spaced) => {
    expect(tidy(text)).toBe(spaced);
  });

  it("re-spaces a very long word at once", () => {
    const word = "a".repeat(200_000);
    expect(tidy(word)).toBe(word);
  });

  it("escapes what it is given", () => {
    // The order shows here: blanks go in first, escaping comes last. The other way round, the ";"
    // of `&#39;` would be taken for punctuation and get a blank after it.
    expect(String(t(`oldBessa's <b>`))).toBe("old Bessa&#39;s &lt;b&gt;");
    expect([esc(null), esc(undefined), esc(0)].map(String)).toEqual(["", "", "0"]);
    expect(String(tag("<i>Paid</i>"))).toBe(
      '<span class="tag good">&lt;i&gt;Paid&lt;/i&gt;</span>',
    );
  });

  it.each([
    [1.5, "100.0"],
    [-1, "0.0"],
    [0.256, "25.6"],
    [Number.NaN, "0.0"],
  ])("fills a bar of %s to %s per cent", (fraction, width) => {
    expect(String(bar(fraction))).toContain(`width:${width}%`);
  });

  it("writes quantities and money", () => {
    // The small loss rounds to -0, and adding 0 makes that a plain 0. The last figure is compared
    // through `toLocaleString`, since its decimal sign depends on the machine's locale.
    expect([qty("many"), qty(-0.0001), qty(2.5)]).toEqual(["0", "0", (2.5).toLocaleString()]);
    expect(gp(18.24)).toBe("18 gp 2 sp 4 cp");
  });

  it("draws nothing for an icon it doesn't know, and says so", () => {
    const told = vi.spyOn(console, "error").mockImplementation(() => {});
    // Every plain object inherits `constructor`, so a bare lookup in the table would find a
    // function instead of nothing.
    expect(String(icon("constructor" as IconName))).toMatch(/<svg [^>]+><\/svg>/);
    expect(told).toHaveBeenCalledOnce();
    expect(String(icon("anvil"))).toContain("<path");
  });
});
