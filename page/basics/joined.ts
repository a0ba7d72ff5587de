type Joined<Parts extends readonly object[]> = Parts extends readonly [infer First, ...infer Rest]
  ? Rest extends readonly object[]
    ? First & Joined<Rest>
    : First
  : unknown;

/**
 * One object from several. Properties are copied as they are declared: a spread would read
 * a getter once and keep its first value for ever.
 */
export function joined<Parts extends readonly object[]>(...parts: Parts): Joined<Parts> {
  const whole = {};
  for (const part of parts) {
    for (const [name, property] of Object.entries(Object.getOwnPropertyDescriptors(part))) {
      if (Object.hasOwn(whole, name)) throw new Error(`Two parts have a member "${name}".`);
      Object.defineProperty(whole, name, property);
    }
  }
  return whole as Joined<Parts>;
}
