/*
 * Stands in for the module `electron`, whose program can't be had everywhere, so that the real main
 * script runs on Node: `node --require ./tests/desktop/electron.cjs desktop/dist/main.cjs`.
 *
 * The page's side (`window.ts`) asks over HTTP. The test gives orders and hears of whatever would
 * have shown on the player's screen over the channel that Node gives to a child process.
 */
const { fork } = require("node:child_process");
const { EventEmitter } = require("node:events");
const { createServer } = require("node:http");
const Module = require("node:module");
const { join } = require("node:path");
const { pathToFileURL } = require("node:url");

const {
  DESKTOP_HOME: home = "",
  DESKTOP_SECOND: isSecond,
  DESKTOP_MODEL,
  DESKTOP_NO_CIPHER,
  DESKTOP_PACKAGED,
} = process.env;

const tell = (name, ...given) => process.send?.({ name, given });
/** A function of the platform that only shows something. */
const shown =
  (name, answer) =>
  (...given) => {
    tell(name, ...given.filter((value) => !(value instanceof EventEmitter)));
    return answer;
  };

const handlers = new Map();
const ipcMain = new EventEmitter();
ipcMain.handle = (name, handler) => handlers.set(name, handler);

const listening = new Set();
let window;
/** Of the page that the window loads. */
let address = "";

class BrowserWindow extends EventEmitter {
  constructor(options) {
    super();
    this.gone = false;
    this.full = false;
    this.webContents = Object.assign(new EventEmitter(), {
      setWindowOpenHandler: (handler) => {
        this.opening = handler;
      },
      send: (name, news) => {
        for (const answer of listening) answer.write(`data: ${JSON.stringify({ name, news })}\n\n`);
      },
      reload: shown("reload"),
    });
    window = this;
    tell("window", options);
  }
  loadFile(file) {
    address = pathToFileURL(file).href;
    server.listen(0, "127.0.0.1", () => tell("load", file, server.address().port));
    return Promise.resolve();
  }
  isDestroyed() {
    return this.gone;
  }
  isFocused() {
    return false;
  }
  isMinimized() {
    return false;
  }
  isFullScreen() {
    return this.full;
  }
  setFullScreen(on) {
    this.full = on;
    this.emit(on ? "enter-full-screen" : "leave-full-screen");
  }
  close() {
    this.gone = true;
    this.emit("closed");
    app.emit("window-all-closed");
  }
}
for (const name of ["show", "focus", "flashFrame"]) BrowserWindow.prototype[name] = shown(name);

/** Gives a request to the main script as the platform would; `url` is where it comes from. */
async function ask({ name, given, url }) {
  const event = { sender: window.webContents, senderFrame: { url, parent: null } };
  if (handlers.has(name)) return handlers.get(name)(event, ...given);
  ipcMain.emit(name, event, ...given);
  return event.returnValue;
}

const server = createServer(async (request, response) => {
  response.setHeader("Access-Control-Allow-Origin", "*");
  if (request.method === "GET") {
    response.setHeader("Content-Type", "text/event-stream");
    response.flushHeaders();
    listening.add(response);
    return;
  }
  const parts = [];
  for await (const part of request) parts.push(part);
  const answer = await ask(JSON.parse(Buffer.concat(parts).toString())).then(
    (answer) => ({ answer }),
    ({ message }) => ({ message }),
  );
  // Samples travel as such between the platform's processes.
  const samples = (_name, value) =>
    value instanceof Float32Array ? { samples: [...value] } : value;
  response.end(JSON.stringify(answer, samples));
});

const app = Object.assign(new EventEmitter(), {
  isPackaged: !!DESKTOP_PACKAGED,
  commandLine: { appendSwitch() {} },
  disableHardwareAcceleration: shown("disableHardwareAcceleration"),
  getPath: (name) => join(home, name),
  getVersion: () => "1.2.3",
  requestSingleInstanceLock: () => !isSecond,
  whenReady: () => new Promise(setImmediate),
  quit() {
    app.emit("will-quit");
    app.emit("quit", {}, 0);
    process.exit(0);
  },
});

let menu = [];
const useMenu = (made) => {
  menu = made;
};

/** A process of the platform: it meets the others at `process.parentPort`. */
function forkProcess(file, [folder]) {
  const child = fork(file, [DESKTOP_MODEL ?? folder], {
    execArgv: ["--require", join(__dirname, "parent-port.cjs")],
    serialization: "advanced",
  });
  return Object.assign(child, { postMessage: (message) => child.send(message) });
}

const electron = {
  app,
  BrowserWindow,
  crashReporter: { start() {} },
  dialog: {
    showErrorBox: shown("showErrorBox"),
    showMessageBox: shown("showMessageBox", Promise.resolve({ response: 1 })),
  },
  ipcMain,
  Menu: { buildFromTemplate: (menu) => menu, setApplicationMenu: useMenu },
  protocol: { registerSchemesAsPrivileged() {}, handle() {} },
  safeStorage: {
    isEncryptionAvailable: () => true,
    getSelectedStorageBackend: () => (DESKTOP_NO_CIPHER ? "basic_text" : "gnome_libsecret"),
    encryptString: (text) => Buffer.from(text).map((byte) => byte ^ 0x5a),
    decryptString: (bytes) => bytes.map((byte) => byte ^ 0x5a).toString(),
  },
  shell: { openExternal: shown("openExternal"), openPath: shown("openPath", Promise.resolve("")) },
  utilityProcess: { fork: forkProcess },
};

/** In place of `electron-updater`: it finds what the test tells of. */
const autoUpdater = Object.assign(new EventEmitter(), {
  checkForUpdates: async () => null,
  quitAndInstall(...given) {
    tell("quitAndInstall", ...given, { ...autoUpdater });
  },
});

/** What a test may order, as the player or the platform would do it. */
const orders = {
  press: (label) =>
    menu
      .flatMap(({ submenu }) => submenu)
      .find((entry) => entry.label === label)
      .click(),
  /** Asks for ever: whoever kills the process meets it at work. */
  toil(name, key, size) {
    const event = { sender: window.webContents, senderFrame: { url: address, parent: null } };
    for (let round = 0; ; round++) ipcMain.emit(name, event, key, `${round % 10}`.repeat(size));
  },
  update: (event, news) => autoUpdater.emit(event, news),
  crash: (details) => window.webContents.emit("render-process-gone", {}, details),
  tell: (name, news) => window.webContents.send(name, news),
  close: () => window.close(),
  go(url) {
    const event = { url, preventDefault: shown("prevented") };
    window.webContents.emit("will-navigate", event);
  },
  open: (url) => tell("opened", window.opening({ url })),
};
process.on("message", ({ name, given }) => orders[name](...given));
// A test that failed leaves nobody behind to end it.
process.on("disconnect", () => process.exit());

const standIns = new Map([
  ["electron", electron],
  ["electron-updater", { autoUpdater }],
]);
const load = Module._load;
Module._load = (name, ...rest) => standIns.get(name) ?? load(name, ...rest);
