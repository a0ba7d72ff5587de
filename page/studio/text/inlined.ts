/** The only addresses from which a picture of the studio comes. */
const OWN =
  /^(?:art\/appearance\/[a-z0-9-]+\.(?:png|webp)|twasset:\/\/appearance\/[a-z0-9-]+\.webp)$/;

/**
 * The picture's text with every drawing in it, so that it can be loaded as one picture: such a
 * picture may ask for nothing else.
 */
export async function inlined(
  svg: string,
  load: (address: string) => Promise<string>,
): Promise<string> {
  const addresses = new Set(Array.from(svg.matchAll(/ href="([^"]*)"/g), ([, one = ""]) => one));
  if ([...addresses].some((address) => !OWN.test(address))) {
    throw new Error("Unregistered appearance image path.");
  }
  const found = await Promise.all(
    [...addresses].map(async (address) => [address, await load(address)] as const),
  );
  const content = new Map(found);
  return svg.replace(/ href="([^"]*)"/g, (_, address: string) => ` href="${content.get(address)}"`);
}
