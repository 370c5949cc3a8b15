/*
 * Keeps one socket to the chat server, turns its frames into lines and sends what the player
 * writes. keepConnected() goes round through opening, closing and a wait; while the socket is
 * open, WBSOpen() passes frames to handle(), which hands lines to InsertMessage(). is_readyOpen
 * holds back a new socket until close() is done with the last, and is_connected lets send() work.
 * Posts also go to mPosts, which learns from the same frames whether they arrived.
 */
#include "social/chat/ChatManager.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "engine/core/Log.h"
#include "engine/core/Utf.h"
#include "net/Call.h"
#include "net/singleRPCrequest.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

constexpr char CHAT_RECV_SPLIT_CHAR = '\0', MAINSPLITCHAR = ',';
// The fields of a frame from the server, and the parts of its last one.
enum {
    CHAT_MESSAGE_SP_ROOMNAME,
    CHAT_MESSAGE_SP_TIME,
    CHAT_MESSAGE_SP_UID,
    CHAT_MESSAGE_SP_MESSAGE
};
enum {
    CHAT_MESSAGE_SP_MESSAGE_SP_NAME,
    CHAT_MESSAGE_SP_MESSAGE_SP_VESSAMORID,
    CHAT_MESSAGE_SP_MESSAGE_SP_MESSAGE
};

// The piece numbered `last` is all that is left.
std::vector<std::string_view> split(std::string_view whole, char separator, size_t last) {
    std::vector<std::string_view> pieces;
    // With ',' and last = 2, "Ann,12,hi, you" gives "Ann", "12" and "hi, you", so commas in the
    // message survive. Missing separators give fewer pieces, which callers must check for.
    for (size_t end; pieces.size() < last && (end = whole.find(separator)) != whole.npos;) {
        pieces.push_back(whole.substr(0, end));
        whole.remove_prefix(end + 1);
    }
    pieces.push_back(whole);
    return pieces;
}

// A plain comma would end it.
std::string nameToSend(std::string name) {
    // No byte of the full-width comma in UTF-8 equals the plain one, so each turn removes one and
    // the loop ends.
    for (size_t at; (at = name.find(MAINSPLITCHAR)) != name.npos;) name.replace(at, 1, "，");
    return name;
}

Routine<> reportPost() {
    co_await unasked(NetworkManager::callChatNow)();
}

}  // namespace

// --- the connection ---

void ChatManager::Initialize() {
    if (!std::exchange(isInit, true)) start(mConnection, keepConnected());
}

void ChatManager::Stop() {
    if (!std::exchange(isInit, false)) return;
    // keepConnected() goes first, so that it can't open another socket. close() has a bag of its
    // own and runs to its end; otherwise is_readyOpen would stay false and the next Initialize()
    // would wait forever.
    mConnection.clear();
    ReConnecctWait = RECONNECTWAIT_MIN;
    ResetMessageAll();
    if (ws) start(mClosing, close());
}

void ChatManager::forgetPlayer() {
    bool wasStarted = isInit;
    Stop();
    ResetMessageAll();
    for (int channel : {CHAT_CHANNEL_GUILD, CHAT_CHANNEL_PERSONAL})
        useRoomName[channel] = currentRoomName[channel] = "";
    RoomNameList.clear();
    mKnownRooms.clear();
    gonePlayers.clear();
    stackRecvRoom.clear();
    RoomLastestMessageList.clear();
    _currentMessageAllView = {};
    newMessage = {};
    mPosts = {};
    CheckFooterMarker();
    if (wasStarted) Initialize();
}

Routine<> ChatManager::keepConnected() {
    while (true) {
        co_await until([this] { return is_readyOpen; });
        co_await WBSOpen();
        start(mClosing, close());
        co_await until([this] { return is_readyOpen; });
        co_await WBSReopenWait();
    }
}

// Until the connection fails or the server ends it.
Routine<> ChatManager::WBSOpen() {
    using State = WebSocket::State;
    is_readyOpen = false;
    // Her id is public; the session shows that it is she.
    WebSocket::Secrets secrets{{"X-Ssid", singleRPCrequest::session_id}};
    ws = std::make_unique<WebSocket>(AppDefine::CHAT_WEBSOCKET_URL(), "", std::move(secrets));
    co_await until([this] { return ws->state() != State::Connecting; });
    if (ws->state() == State::Open) {
        ReConnecctWait = RECONNECTWAIT_MIN;
        // Set before TestEnsureRoomAll(), as send() drops everything without it. mPosts gets the
        // time before the hello goes out, to tell older, repeated lines from new ones.
        is_connected = true;
        mPosts.sayHello(poolOf<PoolCore>().getNowUnixTime() * 1000);
        TestEnsureRoomAll();
    }
    for (; ws->state() == State::Open; co_await frames(1)) {
        bool isThrough = true;
        while (std::optional<std::string> frame = ws->take()) {
            isThrough = false;
            if (handle(*frame)) break;
        }
        // Only in a turn that found no frame: waiting ones may hold repeats, without which a post
        // could count as lost too early.
        if (isThrough) mPosts.judge(Engine::get().unscaledTime());
    }
    logInfo("the chat is not connected: ", ws->error());
}

Routine<> ChatManager::close() {
    ws.reset();
    is_connected = false;
    mPosts.loseConnection();
    co_await seconds(1);
    is_readyOpen = true;
    ResetMessageAll();
}

Routine<> ChatManager::WBSReopenWait() {
    for (int channel : {CHAT_CHANNEL_WORLD, CHAT_CHANNEL_GUILD}) {
        if (!useRoomName[channel].empty())
            sayInChannel(channel, TextManager::instance().Get("CHAT_CONNECTERROR_MESSAGE"));
    }
    co_await seconds(ReConnecctWait);
    ResetMessageAll();
    // Failed attempts wait 1, 6, 11 seconds and so on, up to 600; WBSOpen() goes back to 1 once a
    // socket opens.
    ReConnecctWait = std::min(ReConnecctWait + RECONNECTWAIT_ADD, RECONNECTWAIT_MAX);
}

void ChatManager::sayInChannel(int channel, const std::string& message) {
    InsertMessage({.roomname = useRoomName[channel],
                   .uid = "",
                   .name = TextManager::instance().Get("CHAT_CONNECTERROR_NAME"),
                   .time = poolOf<PoolCore>().getNowUnixTime() * 1000,
                   .message = message},
                  channel);
}

// True if it carries a line, of which one a frame is taken.
bool ChatManager::handle(std::string_view frame) {
    // The limit of 4 allows a fifth piece, so whatever follows the message's field is cut off and
    // not read.
    auto fields = split(frame, CHAT_RECV_SPLIT_CHAR, CHAT_MESSAGE_SP_MESSAGE + 1);
    if (fields.size() <= CHAT_MESSAGE_SP_UID) return false;
    std::string room(fields[CHAT_MESSAGE_SP_ROOMNAME]), uid(fields[CHAT_MESSAGE_SP_UID]);
    int64_t time = ParseStringNumLong(fields[CHAT_MESSAGE_SP_TIME]).value_or(0);
    mPosts.hearAnything(time, Engine::get().unscaledTime());
    if (mKnownRooms.insert(room).second) RoomNameList.push_back(room);
    if (uid == "+" || fields.size() <= CHAT_MESSAGE_SP_MESSAGE) return false;

    // The chat's field takes 200 letters. Another program may send far more, and some letters take
    // long to lay out.
    std::string_view said = utf16Prefix(fields[CHAT_MESSAGE_SP_MESSAGE], 1000);
    auto parts = split(said, MAINSPLITCHAR, CHAT_MESSAGE_SP_MESSAGE_SP_MESSAGE);
    if (parts.size() <= CHAT_MESSAGE_SP_MESSAGE_SP_MESSAGE || room.empty()) return true;
    ChatLine line{room,
                  uid,
                  std::string(parts[CHAT_MESSAGE_SP_MESSAGE_SP_NAME]),
                  time,
                  ParseStringNumLong(parts[CHAT_MESSAGE_SP_MESSAGE_SP_VESSAMORID]).value_or(0),
                  std::string(parts[CHAT_MESSAGE_SP_MESSAGE_SP_MESSAGE])};
    mPosts.hear(room, line.time);
    // This settles a waiting post only if the line is newer than the room's newest was at posting:
    // after 1000, a line of 1200 does, a repeat of 1000 doesn't.
    if (uid == poolOf<PlayerQueries>().getPlayerID()) mPosts.hearOwn(room, line.time, line.message);
    if (uid == "s") {
        if (line.name == "-") line.name = TextManager::instance().Get("CHAT_SYSTEM_NAME");
        line.vessamorid = 0;
    }
    for (int channel = 0; channel < kChannels; ++channel) {
        // A starred room goes to the personal channel whichever partner is open; other rooms must
        // match the channel's own, so a late line of a former guild goes nowhere.
        if (channel == CHAT_CHANNEL_PERSONAL ? isPersonal(room) : room == useRoomName[channel])
            InsertMessage(line, channel);
    }
    return true;
}

// What is sent without a connection is lost: nothing goes out before the hello.
void ChatManager::send(std::initializer_list<std::string_view> fields) {
    if (!is_connected) return;
    // The frame starts with the separator. Written as |, player 42 entering room g7 sends
    // |42|enter|g7| with an empty last field.
    std::string frame = CHAT_RECV_SPLIT_CHAR + poolOf<PlayerQueries>().getPlayerID();
    for (std::string_view field : fields) (frame += CHAT_RECV_SPLIT_CHAR) += field;
    ws->send(std::move(frame));
}

// --- rooms ---

void ChatManager::ChangeRoom(int channel, const std::string& roomName) {
    if (roomName == useRoomName[channel]) return;
    useRoomName[channel] = roomName;
    if (channel == CHAT_CHANNEL_GUILD) changeGuild(roomName);
    if (is_connected) EnsureRoom(channel);
}

// Nothing stays of the guild before; an empty name stands for none.
void ChatManager::changeGuild(const std::string& roomName) {
    // EnsureRoom() returns at once for an empty name and isn't called while offline, so leaving a
    // guild has to clear its view here.
    ResetMessage(CHAT_CHANNEL_GUILD);
    currentRoomName[CHAT_CHANNEL_GUILD] = roomName;
    _currentMessageAllView[CHAT_CHANNEL_GUILD].clear();
    newMessage[CHAT_CHANNEL_GUILD] = false;
    CheckFooterMarker();
}

void ChatManager::SetViewingChannel(bool view, int channel) {
    isViewing[channel] = view;
    if (view) EnsureRoom(channel);
}

void ChatManager::EnsureRoom(int channel) {
    const std::string& room = useRoomName[channel];
    if (room.empty()) return;
    currentRoomName[channel] = room;
    if (channel == CHAT_CHANNEL_WORLD) return;
    _currentMessageAllView[channel].clear();
    updateMessageTimer[channel] = kRefreshAfter;  // or an open panel would stand empty for a while
    channel == CHAT_CHANNEL_GUILD ? send({"enter", room, ""})
                                  : SetStackToCurrentMessage(channel, room);
}

void ChatManager::TestEnsureRoomAll() {
    send({"helo", std::to_string(poolOf<PlayerQueries>().getWorldID())});
    EnsureRoom(CHAT_CHANNEL_GUILD);
    mArePartnersChanged = true;
}

// --- posting ---

bool ChatManager::SendMessageEx(const std::string& message, int channel) {
    if (hasSurrogate(message)) {
        logWarning("WebSocketClient Send message:IsSurrogate!");
        return false;
    }
    std::string room = useRoomName[channel];
    // is_connected stays true until close() runs, so the socket is asked too, or a line could go
    // into one that has just ended. The order matters: ws may be null while is_connected is false.
    if (!is_connected || ws->state() != WebSocket::State::Open || room.empty()) return false;
    if (channel == CHAT_CHANNEL_PERSONAL)
        room = getParsonalRoomNameByUID(getParsonalUIDByRoomName(room));
    // The name has lost its commas and the message stands last, so handle() can split at the first
    // two and keep the message whole.
    send({"send", room,
          text(nameToSend(poolOf<PlayerQueries>().getPlayerName()), MAINSPLITCHAR,
               poolOf<CharacterQueries>().getFavoriteVessamorDataID(), MAINSPLITCHAR, message)});
    mPosts.add(room, message);
    if (channel == CHAT_CHANNEL_WORLD) sendChatNow();
    return true;
}

std::optional<std::string> ChatManager::takeLost(int channel) {
    // Without a connection nothing is taken out, so a lost line waits in mPosts until she could
    // send it again.
    return is_connected ? mPosts.takeLost(useRoomName[channel]) : std::nullopt;
}

void ChatManager::sendChatNow() {
    start(life(), reportPost());
}

}  // namespace game
