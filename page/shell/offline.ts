import { BUILD, isDesktop } from "../campaign/release";

interface AddressPolicy {
  createScriptURL(address: string): string;
}
interface TrustedTypes {
  createPolicy(name: string, rules: AddressPolicy): AddressPolicy;
}

/** The page's security policy takes a worker's address from here, and only this one. */
function workerAddress(): string {
  const { trustedTypes } = globalThis as { trustedTypes?: TrustedTypes };
  const rules: AddressPolicy = { createScriptURL: () => `sw.js?${BUILD}` };
  return (trustedTypes?.createPolicy("lanternfall-worker", rules) ?? rules).createScriptURL("");
}

/** The worker that opens the page without a connection; the page plays on without it. */
export function registerWorker(): void {
  if (isDesktop || !navigator.serviceWorker || !/^https?:$/.test(location.protocol)) return;
  const register = (): void => {
    navigator.serviceWorker.register(workerAddress()).catch(() => {});
  };
  if (document.readyState === "complete") register();
  else window.addEventListener("load", register, { once: true });
}
