// Gives every request back as its own answer, after a push. Writes its port, and ends with its input.
import { createServer } from "node:http";
import { Server } from "socket.io";

const web = createServer();
new Server(web).on("connection", (socket) =>
  socket.onAny((request, body, packed, answer) => {
    socket.emit("/push", "PSteal", body);
    answer(0, "", body, packed);
  }));
web.listen(0, "127.0.0.1", () => console.log(web.address().port));
process.stdin.on("end", () => process.exit()).resume();
