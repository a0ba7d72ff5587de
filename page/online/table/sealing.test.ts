/*
 * Checks that a code, however it is typed, leads to one room and one key, and that sealed messages
 * open only unchanged, under that key and within the size limit.
 */
import { expect, test } from "vitest";
import { newCode, validCode } from "./code";
import { derive, open, seal } from "./sealing";

test.each([
  ["TOLVE-ABCDE-FGHJK", true],
  [" tolve abcde fghjk ", true],
  ["abcdefghjk", true],
  ["TOLVE-ABCD0-FGHJK", false],
  ["TOLVE-ABCDE-FGHJ", false],
  ["TOLVE-ABCDE-FGHJKM", false],
  ["", false],
  [undefined, false],
])("%j is a table's code: %s", (code, isValid) => {
  expect(validCode(code)).toBe(isValid);
});

test("the code alone leads into the room and opens what was sealed there", async () => {
  expect(validCode(newCode())).toBe(true);
  const table = await derive("TOLVE-ABCDE-FGHJK");
  const typed = await derive(" tolve abcde fghjk");
  const other = await derive(newCode());
  expect(typed.room).toBe(table.room);
  expect(table.room).toMatch(/^[0-9a-f]{32}$/);
  expect(other.room).not.toBe(table.room);
  // The quotes and the field take 10 bytes; what is longer than 4096 travels packed.
  for (const [length, z] of [
    [4086, 0],
    [4087, 1],
  ] as const) {
    // The ö is one character but two bytes, so the JSON has 4096 bytes for 4086 and 4097 for 4087.
    // Counted in characters, the second would still go unpacked.
    const message = { text: `ö${"x".repeat(length - 3)}` };
    const box = await seal(table.key, message);
    expect(box.z).toBe(z);
    expect(await open(typed.key, box)).toEqual(message);
    expect((await seal(table.key, message)).ct).not.toBe(box.ct);
    await expect(open(other.key, box)).rejects.toThrow();
    // Sixteen base64 characters are 12 bytes, the proper length of a nonce, so it fails for being
    // the wrong one and not for its size.
    await expect(open(table.key, { ...box, iv: box.ct.slice(0, 16) })).rejects.toThrow();
  }
});

test("a message that would unpack to more than any campaign is refused", async () => {
  const { key } = await derive("TOLVE-ABCDE-FGHJK");
  const box = await seal(key, { text: " ".repeat(33 * 1024 * 1024) });
  expect(box.ct.length).toBeLessThan(100_000);
  await expect(open(key, box)).rejects.toThrow();
});
