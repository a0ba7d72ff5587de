/*
 * Checks that secrets, mail addresses and user names are taken out of a report while the text
 * around them stays as it was.
 */
import { expect, it } from "vitest";
import { redactReport } from "./redact";

/**
 * Three parts joined by dots, 16 characters each. The pattern asks for at least 9 after "eyJ" and
 * at least 12 in both other parts, so a shorter sample would no longer match.
 */
const web = `eyJ${"hbGciOiJIUzI1"}.eyJzdWIiOiIxMjM0.SflKxwRJSMeKKF2Q`;

// The last two rows must come back unchanged: an @ between blanks is no mail address, and a plain
// "token" counts only after ? or &.
it.each([
  ["sent Bearer abc.DEF/12~3== twice", "sent Bearer [REDACTED] twice"],
  ["Authorization: Bearer abc123, next", "Authorization: Bearer [REDACTED], next"],
  ["authorization=Basic dXNlcjpwYXNz", "authorization=Basic [REDACTED]"],
  ['{"Authorization":"Bearer abc123","x":1}', '{"Authorization":[REDACTED],"x":1}'],
  ['"{\\"access_token\\":\\"abc\\"}"', '"{\\"access_token\\":[REDACTED]'],
  [`token ${web}.`, "token [REDACTED TOKEN]."],
  ["key sk-abcdefghijklmnop1234", "key [REDACTED API KEY]"],
  [
    "access_token=abc&x=1; api-key: 'two words'",
    "access_token=[REDACTED]&x=1; api-key: [REDACTED]",
  ],
  ["wss://game/room/ab?token=s3cret&x=1", "wss://game/room/ab?token=[REDACTED]&x=1"],
  ["C:\\Users\\Ada Maria Love\\Documents\\x.json", "C:\\Users\\[USER]\\Documents\\x.json"],
  ['"C:\\\\Users\\\\Ada Love\\\\x"', '"C:\\\\Users\\\\[USER]\\\\x"'],
  ["file:///home/ada/app.js:12 is gone", "file:///home/[USER]/app.js:12 is gone"],
  ["“Signed in as ada.love+x@mail.example.org.”", "“Signed in as [REDACTED EMAIL].”"],
  ["5 arrows @ 2 gp, failed @ index.js:12", "5 arrows @ 2 gp, failed @ index.js:12"],
  ["The token of the baron: a ring. Tokens 1200", "The token of the baron: a ring. Tokens 1200"],
])("%s", (text, redacted) => {
  expect(redactReport(text)).toBe(redacted);
});

it("takes out the rest at once, however many strokes stand before it", () => {
  // A search that started afresh at each stroke would take time that grows with the square of
  // their number. The pattern for home folders may start only at the first stroke of a run.
  const strokes = "\\".repeat(400_000);
  expect(redactReport(`${strokes} sk-abcdefghijklmnop1234`)).toBe(`${strokes} [REDACTED API KEY]`);
});
