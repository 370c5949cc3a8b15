/*
 * Keeps a single exchange going: each reply is logged and answered with the next greeting until
 * the socket closes. At most one reply is taken per frame.
 */
#include "devtools/scripts/EchoTest.h"

#include "base/addresses/AppDefine.h"
#include "devtools/ToolSettings.h"
#include "engine/core/Log.h"
#include "engine/net/WebSocket.h"

namespace game {

Routine<> EchoTest::run() {
    WebSocket socket(
        toolAddress(ToolSettings::load().echoService, AppDefine::CHAT_WEBSOCKET_URL()));
    co_await until([&] { return socket.state() != WebSocket::State::Connecting; });
    socket.send("Hi there");
    for (int i = 0;; co_await frames(1)) {
        if (auto reply = socket.take()) {
            logInfo("Received: ", *reply);
            // The first greeting has no number; after it come "Hi there0", "Hi there1" and so on.
            socket.send(text("Hi there", i++));
        }
        if (socket.state() == WebSocket::State::Closed) break;
    }
    logError("Error: ", socket.error());
}

}  // namespace game
