// Opens the page without a connection. It is registered under an address that names the build,
// so that every build brings its own worker with its own files.

const CACHE = `lanternfall${self.location.search}`;
const PAGE = "./";

/** The server may answer each kind of request differently; a file is the same for all. */
const kept = (file) => caches.match(file, { cacheName: CACHE, ignoreVary: true });

/** Every file of the build, or none: half a page would not start. */
async function keepFiles() {
  const list = await fetch("files.json", { cache: "no-store" });
  const { "studio/index.ts": studio, ...others } = await list.json();
  const parts = Object.values(others);
  const files = parts.flatMap(({ file, css = [], assets = [] }) => [file, ...css, ...assets]);
  const cache = await caches.open(CACHE);
  await cache.addAll([new Request(PAGE, { cache: "reload" }), ...new Set(files)]);
}

async function dropOtherBuilds() {
  const names = await caches.keys();
  const others = names.filter((name) => name.startsWith("lanternfall") && name !== CACHE);
  await Promise.all(others.map((name) => caches.delete(name)));
}

const scriptOf = async (page) => /assets\/index-[\w-]+\.js/.exec((await page?.text()) ?? "")?.[0];

/** Once a newer page was seen, the old one must not come back: it can't read the newer saves. */
async function forgetIfOld(newest) {
  const script = await scriptOf(newest);
  if (!script || script === (await scriptOf(await kept(PAGE)))) return;
  const cache = await caches.open(CACHE);
  await cache.delete(PAGE);
}

/** The page comes from the network whenever there is one. */
async function openPage(event) {
  try {
    const page = await fetch(event.request);
    event.waitUntil(forgetIfOld(page.clone()));
    return page;
  } catch {
    return (await kept(PAGE)) ?? Response.error();
  }
}

/** The build's files never change: their names hold a fingerprint of their content. */
async function openFile({ request }) {
  return (await kept(request)) ?? fetch(request);
}

self.addEventListener("install", (event) => {
  self.skipWaiting();
  event.waitUntil(keepFiles());
});

self.addEventListener("activate", (event) => event.waitUntil(dropOtherBuilds()));

self.addEventListener("fetch", (event) => {
  const { mode, url } = event.request;
  const isFile = url.startsWith(new URL("assets/", self.registration.scope).href);
  if (mode === "navigate") event.respondWith(openPage(event));
  else if (isFile) event.respondWith(openFile(event));
});
