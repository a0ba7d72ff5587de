/**
 * Two flags by folder: speech for spoken replies' models, hearing for whisper's.
 */
export function models(): { speech: boolean; hearing: boolean };
