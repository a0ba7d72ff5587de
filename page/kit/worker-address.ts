interface AddressPolicy {
  createScriptURL(address: string): string;
}
interface TrustedTypes {
  createPolicy(name: string, rules: AddressPolicy): AddressPolicy;
}

/** A worker runs as the page does: only the page's own scripts may become one. */
const rules: AddressPolicy = {
  createScriptURL(address) {
    const { protocol, host } = new URL(address, location.href);
    if (protocol === location.protocol && host === location.host) return address;
    throw new TypeError("A worker's script must be the page's own.");
  },
};

let policy: AddressPolicy | undefined;

/** The page's security policy takes a worker's address from here alone. */
export function workerAddress(address: string): string {
  const { trustedTypes } = globalThis as { trustedTypes?: TrustedTypes };
  policy ??= trustedTypes?.createPolicy("lanternfall-worker", rules) ?? rules;
  return policy.createScriptURL(address);
}
