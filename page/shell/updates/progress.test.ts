/*
 * Pins down the wording of a download's progress and the markup of its bar, at the points where
 * units, rounding or unknown figures change the result.
 */
import { expect, test } from "vitest";
import { detail, meter } from "./progress";

const MB = 1_048_576;

// In the third row 37,434,163 bytes remain, about 11.2 s at that speed, and rounding to steps of
// five gives 10 s.
test.each([
  [{}, ""],
  [{ total: 48 * MB }, "1 KB of 48.0 MB"],
  [
    { total: 48 * MB, transferred: 12_897_485, speed: 3_355_443 },
    "12.3 MB of 48.0 MB · 3.2 MB/s · about 10 s left",
  ],
  [{ total: 100 * MB, transferred: MB - 1 }, "1024 KB of 100 MB"],
  [
    { total: 100 * MB - 1, transferred: 100 * MB - 1, speed: 1024 },
    "100.0 MB of 100.0 MB · 1 KB/s",
  ],
  [{ total: 2 * MB, transferred: 0, speed: MB }, "1 KB of 2.0 MB · 1.0 MB/s · about 1 s left"],
  [{ total: 58 * MB, speed: MB }, "1 KB of 58.0 MB · 1.0 MB/s · about 60 s left"],
  [{ total: 90 * MB, speed: MB }, "1 KB of 90.0 MB · 1.0 MB/s · about 2 min left"],
])("%o reads %s", (progress, text) => {
  expect(detail({ state: "downloading", ...progress })).toBe(text);
});

// Zero is a known percent, unlike undefined, yet its fill is clamped to 2%.
test.each([
  [0, /aria-valuenow="0".*width:2%/],
  [100, /aria-valuenow="100".*width:100%/],
  [undefined, /aria-busy="true"><i><\/i>/],
])("a meter at %s", (percent, markup) => {
  expect(meter(percent).text).toMatch(markup);
});
