import { env } from "@huggingface/transformers";

/** The folder of the models' machine, written by the build. */
declare const __RUNTIME__: string;

/** Has the library find everything on the page's own server, and nothing elsewhere. */
export function useOwnFiles(vendor: string, folder: string, threads: number): void {
  // A path: with a whole address it finds no tokenizer.
  const { pathname } = new URL(folder, vendor);
  Object.assign(env, {
    allowRemoteModels: false,
    allowLocalModels: true,
    localModelPath: pathname,
    // A page from disk has its models at another address than itself.
    fetch: (path: string, how?: RequestInit) => fetch(new URL(path, vendor), how),
    useWasmCache: false,
  });
  const runtime = (end: string): string =>
    new URL(`${__RUNTIME__}/ort-wasm-simd-threaded.asyncify.${end}`, self.location.href).href;
  Object.assign(env.backends.onnx.wasm!, {
    wasmPaths: { mjs: runtime("mjs"), wasm: runtime("wasm") },
    numThreads: threads,
  });
}
