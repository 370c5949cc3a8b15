#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "base/SingletonComponent.h"
#include "engine/net/WebSocket.h"
#include "pool/core/Neighbours.h"
#include "social/chat/ChatPosts.h"

namespace game {

// A line of the chat, as it is kept. It never changes, so that its address tells it from others.
struct ChatLine {
    std::string roomname;
    std::string uid;  // of a player; anything else: the system speaks
    std::string name;
    int64_t time = 0;        // Unix milliseconds
    int64_t vessamorid = 0;  // the author's favourite; 0: none
    std::string message;
};
using ChatLines = std::vector<std::shared_ptr<const ChatLine>>;  // the oldest first

// The chat client: one connection for the world's, the guild's and the personal channel
// (ChatManager.cpp), and the lines that have come, with what is unread (ChatStore.cpp).
class ChatManager : public SingletonComponent<ChatManager>, public ChatClient {
public:
    static constexpr int CHAT_CHANNEL_WORLD = 0, CHAT_CHANNEL_GUILD = 1, CHAT_CHANNEL_PERSONAL = 2;
    static constexpr int kChannels = 3;
    template <class T>
    using ByChannel = std::array<T, kChannels>;

    // --- the connection ---
    void Initialize();  // connects, and again whenever that is lost
    void Stop();
    bool isConnected() const { return is_connected; }
    void forgetPlayer() override;

    void ChangeRoom(int channel, const std::string& roomName) override;
    bool hasRoom(int channel) const { return !useRoomName[channel].empty(); }
    void SetViewingChannel(bool view, int channel);
    void EnsureRoom(int channel);
    void TestEnsureRoomAll();  // the server sends the newest lines of all her rooms again

    // False: nothing has gone out.
    bool SendMessageEx(const std::string& message, int channel);
    // A line of hers that never arrived in the channel's room; each is told once.
    std::optional<std::string> takeLost(int channel);
    void sayInChannel(int channel, const std::string& message);  // to her alone
    void sendChatNow();
    static bool isSurrogate(char32_t character) { return character > 0xFFFF; }

    // --- the lines ---
    static constexpr size_t GYOUSUUMAX = 200;  // that a channel shows
    // A line as it is shown.
    struct chatMessegeData {
        enum Type { Myself, OtherPlayer, System };
        std::string roomname, uid;
        Type type = System;
        std::string iconid;  // an asset id, or empty
        std::string name, time, timedetail, main;
    };
    static chatMessegeData ParseMessage(const ChatLine& line);
    static int64_t ParseMessageTimeOnly(const ChatLine& line) { return line.time; }
    // Nothing unless it is all digits and fits.
    static std::optional<int64_t> ParseStringNumLong(std::string_view digits);

    bool handle(std::string_view frame);  // from the server
    void InsertMessage(ChatLine line, int channel);
    void SetStackToCurrentMessage(int channel, const std::string& roomname);
    void ResetMessage(int channel);
    void ResetMessageAll();
    // What the panels draw; it follows the lines once a second.
    const ByChannel<ChatLines>& currentMessageAllView() const { return _currentMessageAllView; }
    // The channel's room has had some, though they may still be on their way again.
    bool hasLines(int channel) const {
        return RoomLastestMessageList.contains(useRoomName[channel]);
    }
    void onUpdate(const Tick& tick) override;

    // --- what is unread; what a viewed channel shows counts as seen when these look at it ---
    ByChannel<bool> newMessage{};
    bool hasNewMessage() const override;
    bool checkLatestMessageMarker(int channel);
    bool CheckPersonalChatNewMark();
    void CheckFooterMarker() override;

    // The newest line of a room that has been seen on this device.
    static constexpr const char* SAVE_KEY_CHAT_TIME_HEADER = "CHAT_TIME_";
    static constexpr const char* SAVE_KEY_CHAT_MESSAGE_HEADER = "CHAT_MES_";
    int64_t LoadLatestTimeAtRoom(const std::string& room) const override;
    static std::string LoadLatestMessageAtRoomByPPSave(const std::string& room);
    static void SaveLatestTimeAtRoom(const std::string& room, int64_t time);
    static void SaveLatestMessageAtRoom(const std::string& room, const std::string& message);

    // --- rooms ---
    std::string GetLatestMessageAtRoomByWSLOG(const std::string& room) const override;
    int64_t GetLatestTimeByRoomName(const std::string& room) const override;
    std::vector<std::string> getParsonalRoomNameAll() const;  // in the order they were heard of
    static std::string getParsonalRoomNameByUID(const std::string& uid) { return "*" + uid; }
    std::set<std::string> gonePlayers;  // whom the server had no profile of when last asked

private:
    static constexpr double RECONNECTWAIT_MIN = 1, RECONNECTWAIT_ADD = 5, RECONNECTWAIT_MAX = 600;
    static constexpr double kRefreshAfter = 1;
    static bool isPersonal(std::string_view room) { return room.find('*') != room.npos; }
    static bool hasSurrogate(std::string_view message);

    Routine<> keepConnected();
    Routine<> WBSOpen();
    Routine<> WBSReopenWait();
    Routine<> close();
    void send(std::initializer_list<std::string_view> fields);
    void changeGuild(const std::string& roomName);
    bool refresh(int channel);
    bool staysUnread(const ChatLine& line, bool isViewed);

    std::unique_ptr<WebSocket> ws;
    ByChannel<std::string> useRoomName{"world"};      // what each channel should show,
    ByChannel<std::string> currentRoomName{"world"};  // and what it does
    std::vector<std::string> RoomNameList;
    std::set<std::string, std::less<>> mKnownRooms;  // the same, to look up
    bool isInit = false, is_connected = false;
    bool is_readyOpen = true;  // no connection is open or closing
    double ReConnecctWait = RECONNECTWAIT_MIN;
    Bag mConnection, mClosing;
    ChatPosts mPosts;

    std::map<std::string, ChatLines> stackRecvRoom;
    std::map<std::string, std::shared_ptr<const ChatLine>> RoomLastestMessageList;
    ByChannel<ChatLines> _currentMessageAll, _currentMessageAllView;
    ByChannel<double> updateMessageTimer{};
    ByChannel<bool> isViewing{};
    bool mArePartnersChanged = false;  // somebody has written, or is blocked, or no longer
};

}  // namespace game
