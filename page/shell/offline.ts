import { BUILD, isDesktop } from "../campaign/release";
import { workerAddress } from "./worker-address";

/** The worker that opens the page without a connection; the page plays on without it. */
export function registerWorker(): void {
  if (isDesktop || !navigator.serviceWorker || !/^https?:$/.test(location.protocol)) return;
  const register = (): void => {
    navigator.serviceWorker.register(workerAddress(`sw.js?${BUILD}`)).catch(() => {});
  };
  if (document.readyState === "complete") register();
  else window.addEventListener("load", register, { once: true });
}
