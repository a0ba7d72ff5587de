/* What a process of the platform finds beside what Node gives it. */
const { EventEmitter } = require("node:events");

const port = Object.assign(new EventEmitter(), {
  postMessage: (message) => process.send(message),
});
process.parentPort = port;
process.on("message", (data) => port.emit("message", { data }));
