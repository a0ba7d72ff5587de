/** A picture's key, the words that name the thing, and the more general key that may stand in for it. */
export type Row = readonly [key: string, words: string, fallback?: string];
