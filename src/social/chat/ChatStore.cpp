// The lines that ChatManager keeps, and which of them are unread.
#include <algorithm>

#include "base/settings/LocalPreferences.h"
#include "engine/core/Digits.h"
#include "engine/core/Log.h"
#include "engine/core/Utf.h"
#include "pool/core/PoolEvents.h"
#include "pool/player/GuildQueries.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterData.h"
#include "shell/text/TextManager.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatManager.h"

namespace game {

// --- lines ---

bool ChatManager::hasSurrogate(std::string_view message) {
    // The loop has no step of its own, since nextCodePoint moves `at` past the code point it has
    // just read.
    for (size_t at = 0; at < message.size();) {
        if (isSurrogate(nextCodePoint(message, at))) return true;
    }
    return false;
}

// Empty text counts as 0, so a room for which no time was ever saved reads as time 0. A leading
// minus gives no number at all: "-5" becomes nullopt, which LoadLatestTimeAtRoom turns into 0 as
// well.
std::optional<int64_t> ChatManager::ParseStringNumLong(std::string_view digits) {
    if (digits.empty()) return 0;
    return digits[0] == '-' ? std::nullopt : parseWhole<int64_t>(digits);
}

ChatManager::chatMessegeData ChatManager::ParseMessage(const ChatLine& line) {
    const auto& pool = poolOf<PlayerQueries>();
    // The range is checked before the cast to 32 bits, which could otherwise turn a large id into
    // another valid one. Outside the range the icon id stays empty, and the view then chooses a
    // default face.
    bool isId = line.vessamorid > 0 && line.vessamorid <= INT32_MAX;
    const auto* girl = isId ? pool.getSDAgentData(static_cast<int32_t>(line.vessamorid)) : nullptr;
    // The system test comes first: a uid that does not begin with 'u', an empty one included,
    // makes a system line. Only then is the uid compared with the player's own.
    return {.roomname = line.roomname,
            .uid = line.uid,
            .type = !line.uid.starts_with('u')       ? chatMessegeData::System
                    : line.uid == pool.getPlayerID() ? chatMessegeData::Myself
                                                     : chatMessegeData::OtherPlayer,
            .iconid = girl ? girl->icon_asset_id : "",
            .name = line.name,
            .time = TextManager::getTimeStampTextForChat(line.time),
            .timedetail = std::to_string(line.time),
            .main = line.message};
}

// Refused lines return before any list is touched. An accepted one goes into the list of its room,
// then into the current lines if that room is open, and last into the latest line of the room.
void ChatManager::InsertMessage(ChatLine line, int channel) {
    if (poolOf<GuildQueries>().getChatBlackListUser(line.uid)) return;
    if (hasSurrogate(line.message))
        return logWarning("WebSocketClient Send InsertMessage:IsSurrogate! :");
    // The server sends lines again at every hello; they are known by their times. What the chat
    // itself says keeps none of them out.
    ChatLines& lines = stackRecvRoom[line.roomname];
    // Each room's list is sorted by time, which this search needs and the insertion at `place`
    // keeps. With times 10, 20, 30, a line of 25 finds an empty range before 30 and goes in there.
    // A line of 20 finds the kept one and is dropped if both have an author or both have none.
    auto [place, end] = std::ranges::equal_range(lines, line.time, {}, &ChatLine::time);
    if (std::any_of(place, end, [&](auto& l) { return l->uid.empty() == line.uid.empty(); }))
        return;
    // `line` is moved from here, so the rest reads `kept`. That refers to an element of the list,
    // which must therefore not change before the method ends.
    const auto& kept = *lines.insert(place, std::make_shared<const ChatLine>(std::move(line)));

    if (channel == CHAT_CHANNEL_PERSONAL) mArePartnersChanged = true;
    if (kept->roomname == currentRoomName[channel])
        SetStackToCurrentMessage(channel, kept->roomname);
    auto& latest = RoomLastestMessageList[kept->roomname];
    // The first line of a room is taken whatever it is. After that only a line with an author, and
    // no older, replaces it: with the latest at 50, an authored line at 50 does, one at 40 does
    // not, nor does one without an author at 60.
    if (!latest || (latest->time <= kept->time && !kept->uid.empty())) latest = kept;
}

void ChatManager::SetStackToCurrentMessage(int channel, const std::string& roomname) {
    const ChatLines& lines = stackRecvRoom[roomname];
    // The smaller of the two counts keeps the start of the range from falling before the list's
    // beginning when the room has few lines.
    auto count = static_cast<ptrdiff_t>(std::min(lines.size(), GYOUSUUMAX));
    _currentMessageAll[channel].assign(lines.end() - count, lines.end());
}

// The latest line of the room is left in RoomLastestMessageList, so unread marks and previews
// outlast the reset.
void ChatManager::ResetMessage(int channel) {
    _currentMessageAll[channel].clear();
    stackRecvRoom.erase(currentRoomName[channel]);
}

void ChatManager::ResetMessageAll() {
    for (int channel = 0; channel < kChannels; ++channel) ResetMessage(channel);
}

void ChatManager::onUpdate(const Tick& tick) {
    bool isChanged = false;
    for (int channel = 0; channel < kChannels; ++channel) {
        double& timer = updateMessageTimer[channel];
        timer += tick.unscaled;
        // The timer is reset only after a refresh. While the two room names differ it keeps
        // growing, so the refresh follows in the first frame in which they agree.
        if (timer <= kRefreshAfter || useRoomName[channel] != currentRoomName[channel]) continue;
        // This operator does not short-circuit, so a change in one channel does not keep the next
        // from being refreshed.
        isChanged |= refresh(channel);
        timer = 0;
    }
    if (isChanged) CheckFooterMarker();
}

// True if its unread flag has changed, or the list of partners has.
bool ChatManager::refresh(int channel) {
    ChatLines& view = _currentMessageAllView[channel];
    // A viewed channel is due even without new lines, so that what the player has now seen gets
    // saved as read.
    bool isDue = view != _currentMessageAll[channel] || isViewing[channel];
    if (isDue) view = _currentMessageAll[channel];
    isDue = isDue && is_connected;  // the line that says so is no news
    // The exchange clears the flag as it reads it. Only the personal channel gets that far, so the
    // others cannot use it up.
    bool isOfPartners =
        channel == CHAT_CHANNEL_PERSONAL && std::exchange(mArePartnersChanged, false);
    if (!isDue && !isOfPartners) return false;
    bool isNew = false;
    localPreferences().together([&] { isNew = checkLatestMessageMarker(channel); });
    return std::exchange(newMessage[channel], isNew) != isNew || isOfPartners;
}

// --- what is unread ---

bool ChatManager::staysUnread(const ChatLine& line, bool isViewed) {
    // The saved time is the newest one read. If it is 100, a line of 100 is read; one of 120 by
    // somebody else in a room not viewed stays unread and saves nothing; the player's own line of
    // 120 saves 120 and counts as read.
    if (line.time <= LoadLatestTimeAtRoom(line.roomname)) return false;
    bool isOwn = line.uid == poolOf<PlayerQueries>().getPlayerID();
    if (!isViewed && !isOwn) return true;
    SaveLatestMessageAtRoom(line.roomname, line.message);
    SaveLatestTimeAtRoom(line.roomname, line.time);
    return false;
}

bool ChatManager::checkLatestMessageMarker(int channel) {
    if (channel == CHAT_CHANNEL_PERSONAL) return CheckPersonalChatNewMark();
    const ChatLines& view = _currentMessageAllView[channel];
    // The search runs from the newest line back and passes over lines without text or author, so a
    // system line raises no mark.
    auto last = std::find_if(view.rbegin(), view.rend(), [](const auto& line) {
        return !line->message.empty() && !line->uid.empty();
    });
    return last != view.rend() && staysUnread(**last, isViewing[channel]);
}

bool ChatManager::CheckPersonalChatNewMark() {
    bool isNew = false;
    for (const auto& [room, line] : RoomLastestMessageList) {
        if (!isPersonal(room) || poolOf<GuildQueries>().getChatBlackListUser(room)) continue;
        // Each room is checked even after one was found unread, because staysUnread also saves
        // what has been read.
        isNew |= staysUnread(*line, isViewing[CHAT_CHANNEL_PERSONAL] &&
                                        room == currentRoomName[CHAT_CHANNEL_PERSONAL]);
    }
    return isNew;
}

bool ChatManager::hasNewMessage() const {
    return std::ranges::count(newMessage, true) > 0;
}

void ChatManager::CheckFooterMarker() {
    if (hasNewMessage()) publish(ChatTabMarkerUpdateEvent());
    publish(FooterEvent{FooterEvent::CHAT, hasNewMessage() ? FooterEvent::ON : FooterEvent::OFF});
}

int64_t ChatManager::LoadLatestTimeAtRoom(const std::string& room) const {
    return ParseStringNumLong(localPreferences().getText(SAVE_KEY_CHAT_TIME_HEADER + room))
        .value_or(0);
}

std::string ChatManager::LoadLatestMessageAtRoomByPPSave(const std::string& room) {
    return localPreferences().getText(SAVE_KEY_CHAT_MESSAGE_HEADER + room);
}

void ChatManager::SaveLatestTimeAtRoom(const std::string& room, int64_t time) {
    localPreferences().setText(SAVE_KEY_CHAT_TIME_HEADER + room, std::to_string(time));
}

void ChatManager::SaveLatestMessageAtRoom(const std::string& room, const std::string& message) {
    localPreferences().setText(SAVE_KEY_CHAT_MESSAGE_HEADER + room, message);
}

// --- rooms ---

std::string ChatManager::GetLatestMessageAtRoomByWSLOG(const std::string& room) const {
    // Looked up with find, so that asking for an unknown room adds no null entry, which
    // CheckPersonalChatNewMark would dereference.
    auto found = RoomLastestMessageList.find(room);
    return found == RoomLastestMessageList.end() ? "" : found->second->message;
}

int64_t ChatManager::GetLatestTimeByRoomName(const std::string& room) const {
    auto found = RoomLastestMessageList.find(room);
    return found == RoomLastestMessageList.end() ? 0 : found->second->time;
}

// The order of RoomNameList is kept. ScreenChat compares two such results element by element, so a
// mere change of order counts as a change.
std::vector<std::string> ChatManager::getParsonalRoomNameAll() const {
    std::vector<std::string> rooms;
    std::ranges::copy_if(RoomNameList, std::back_inserter(rooms), isPersonal);
    return rooms;
}

}  // namespace game
