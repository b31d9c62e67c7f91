// Connects to our server, sends one request and writes what it gets: the answer's arguments, the body in hex.
import { io } from "socket.io-client";

const [url, token, request, body] = process.argv.slice(2);
const socket = io(url, { transports: ["websocket"], query: { "x-token": token }, reconnection: false });
socket.on("connect_error", (error) => finish({ refused: error.message }));
socket.on("connect", () =>
  socket.emit(request, Buffer.from(body, "hex"), false, (errno, errmsg, reply, packed) =>
    finish({ errno, errmsg, body: reply.toString("hex"), packed })));

function finish(result) {
  console.log(JSON.stringify(result));
  socket.close();
}
