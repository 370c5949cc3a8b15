/*
 * Runs a chat connection as one routine: run() opens the socket, asks for the room, then passes
 * one message per frame to show() until the socket closes. Progress, errors and chat lines all end
 * up in the same log. The buttons work only while run() allows sending.
 */
#include "devtools/scripts/WebSocketClient.h"

#include <boost/algorithm/string/split.hpp>
#include <stdexcept>

#include "base/addresses/AppDefine.h"
#include "engine/net/Url.h"

namespace game {
namespace {

std::vector<std::string> split(const std::string& whole, char separator) {
    std::vector<std::string> pieces;
    return boost::split(pieces, whole, [=](char c) { return c == separator; });
}

std::unique_ptr<WebSocket> socketFor(const std::string& address) {
    if (!parseUrl(address)) throw std::invalid_argument(text('"', address, "\" is no address"));
    return std::make_unique<WebSocket>(address);
}

}  // namespace

void WebSocketClient::Initialize() {
    // The widgets belong to the page and not to the scene's own object. They must be bound before
    // the handlers and run() use them.
    bind(page().object(), *this);
    Input_Log->onChange(life(), [this](const std::string& typed) { currentMessage = typed; });
    ButtonSend->onClick(life(), [this] { SendButton(); });
    ButtonOpen->onClick(life(), [this] { SetRoom(); });
    start(life(), run());
}

void WebSocketClient::Send(const std::string& message) {
    // There is no socket before run() has made one, nor after the close; the message is then
    // dropped.
    if (ws) ws->send(message);
}

void WebSocketClient::SetRoom() {
    // The zeros are passed as single characters, since a zero inside a literal would end it early.
    // For "room35" this makes 1 + 4 + 1 + 6 = 12 bytes.
    Send(text('\0', "room", '\0', useRoomName));
}

Routine<> WebSocketClient::run() {
    using State = WebSocket::State;
    allowSending(false);
    InsertMessage("", "WebSocket Init Start");
    try {
        ws = socketFor(AppDefine::CHAT_WEBSOCKET_URL());
    } catch (const std::exception& e) {
        InsertMessage("", text("WebSocket Init Error:", e.what()));
        co_return;
    }
    InsertMessage("", "WebSocket Init OK");
    co_await until([this] { return ws->state() != State::Connecting; });
    if (ws->state() == State::Open) InsertMessage("", "Connect!");
    SetRoom();
    allowSending(true);
    for (;; co_await frames(1)) {
        if (auto received = ws->take()) show(*received);
        if (ws->state() == State::Closed) break;
    }
    InsertMessage("", "Error:" + ws->error());
    ws.reset();
    allowSending(false);
}

void WebSocketClient::allowSending(bool isAllowed) {
    for (Button* button : {ButtonSend, ButtonOpen}) button->setInteractable(isAllowed);
}

// "NUMBER.ROOM.AUTHOR TIME BODY"
void WebSocketClient::show(const std::string& received) {
    enum { kHead, kMiddle, kBody };
    enum { kRoom = 1, kAuthor };
    // "7.room35.guest 12:30 Hello" splits into three parts, and its head into "7", "room35" and
    // "guest"; the log gets "guest 12:30 Hello". Even an empty message yields one part, so
    // parts[kHead] exists before the sizes are checked.
    std::vector<std::string> parts = split(received, ' '), head = split(parts[kHead], '.');
    if (parts.size() <= kBody || head.size() <= kAuthor) return;
    // Stores the new room while comparing the old one. The name starts out empty, so the first
    // message with a room also clears the connection's own lines.
    if (std::exchange(currentRoomName, head[kRoom]) != head[kRoom]) mLog->clear();
    const std::string& body = parts[kBody];
    // A body that starts with a zero, as SetRoom()'s request does, isn't shown, though its room
    // has already been taken over above.
    if (!body.empty() && body[0] != '\0')
        InsertMessage("", text(head[kAuthor], ' ', parts[kMiddle], ' ', body));
}

}  // namespace game
