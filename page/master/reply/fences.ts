const FENCE = "```";
const TAG = /^[ \t]*tolve[-_ ]?update\b:?/i;
const LANGUAGE = /^(?:json\w*|js|javascript|te?xt|plaintext|markdown|md)(?=\s)/i;
/** So far there is only a tag, or the beginning of one. */
const TAG_ALONE = /^[\w-]*\s*$/;

/** A reply as its fences divide it. */
export interface Fenced {
  /** What stands outside, and the letters and poems that a fence held. */
  story: string;
  /** The update blocks, without their tags. */
  blocks: string[];
}

/** A tag that was written on the line above its block, or glued to it. */
const TAG_BEFORE = /(?:\[\]|[*`#]{0,3}(?:tolve-update|json)[*`:]{0,3})$/i;
const LONGEST_TAG = 24;

export function withoutTag(text: string): string {
  const story = text.trimEnd();
  return story.slice(0, -LONGEST_TAG) + story.slice(-LONGEST_TAG).replace(TAG_BEFORE, "").trimEnd();
}

/** Only a tag or a brace makes a block of what a fence holds: anything else is told. */
function isBlock(held: string, isClosed: boolean): boolean {
  return TAG.test(held) || held.includes("{") || (!isClosed && TAG_ALONE.test(held));
}

/** The last fence may still be open: the reply is being written, or was cut off. */
export function readFences(text: string): Fenced {
  const parts = text.split(FENCE);
  const blocks: string[] = [];
  let story = "";
  for (const [place, part] of parts.entries()) {
    if (place % 2 === 0) story += part;
    else if (isBlock(part, place < parts.length - 1)) {
      const block = part.replace(TAG, "").replace(LANGUAGE, "").trim();
      if (block) blocks.push(block);
      story = `${withoutTag(story)}\n`;
    } else story += part.replace(LANGUAGE, "");
  }
  return { story: story.trim(), blocks };
}
