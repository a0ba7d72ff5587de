interface Call {
  id: number;
  type: string;
}

interface Answer {
  [field: string]: unknown;
}

/** Answers each call once and in its turn; `hand` names what goes over without a copy. */
export function answering<Asked extends Call>(
  answer: (call: Asked) => Promise<Answer>,
  hand: (answer: Answer) => Transferable[] = () => [],
): (call: Asked) => void {
  let queue: Promise<unknown> = Promise.resolve();
  return (call) => {
    queue = queue.then(async () => {
      const { id } = call;
      try {
        const given = await answer(call);
        self.postMessage({ id, ok: true, ...given }, { transfer: hand(given) });
      } catch (error) {
        const err = error instanceof Error ? error.message : String(error);
        self.postMessage({ id, ok: false, err });
      }
    });
  };
}
