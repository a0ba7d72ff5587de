/** One step that can be taken back: its label and the whole state's text before it. */
export interface UndoEntry {
  label: string;
  data: string;
  /** The campaign's new name, when it was renamed after this step. */
  name?: string;
}

const MOST_ENTRIES = 25;
const UNDO_BYTES = 33_554_432;

let stack: UndoEntry[] = [];

const size = (entry: UndoEntry): number => entry.data.length * 2;

export function pushUndo(label: string, data: string): void {
  stack.push({ label, data });
  let total = stack.reduce((sum, entry) => sum + size(entry), 0);
  while (stack.length > 1 && (stack.length > MOST_ENTRIES || total > UNDO_BYTES)) {
    total -= size(stack.shift()!);
  }
}

export function popUndo(): UndoEntry | undefined {
  return stack.pop();
}

/** The newest step, or the one so many steps before it. */
export function undoStep(back = 0): UndoEntry | undefined {
  return stack.at(-1 - back);
}

/** Renaming is no step: taking back an older one must not take the name back too. */
export function keepName(name: string): void {
  for (const entry of stack) entry.name = name;
}

export function clearUndo(): void {
  stack = [];
}

export function canUndo(): boolean {
  return stack.length > 0;
}

export function undoDepth(): number {
  return stack.length;
}

export function peekUndo(): string | null {
  return stack.at(-1)?.label ?? null;
}

export function undoInfo(): { steps: number; estimatedBytes: number; limitBytes: number } {
  return {
    steps: stack.length,
    estimatedBytes: stack.reduce((sum, entry) => sum + size(entry), 0),
    limitBytes: UNDO_BYTES,
  };
}
