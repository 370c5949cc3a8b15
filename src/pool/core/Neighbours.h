#pragma once

#include <cstdint>
#include <string>

#include "base/Connected.h"
#include "base/Game.h"

// What the pool asks of the features above it: Connected<ChatClient>::get().
namespace game {

class TutorialProgress {
public:
    virtual bool isTutorial() const = 0;
    virtual bool isTutorialNewGameStart() const = 0;
    virtual bool isTutorialClaft() const = 0;
    virtual bool isTutorialMission() const = 0;
    virtual void UpdateSequenceID() = 0;  // goes on to where the server says that the player is

protected:
    ~TutorialProgress() = default;
};

class ChatClient {
public:
    virtual bool hasNewMessage() const = 0;                             // in any channel
    virtual void ChangeRoom(int channel, const std::string& room) = 0;  // empty: none
    virtual void forgetPlayer() = 0;                                    // her rooms and lines
    virtual void CheckFooterMarker() = 0;  // publishes the chat's badge

    // The newest line of a room, and up to when the player has read it. Times are Unix
    // milliseconds; 0 stands for never.
    virtual std::string GetLatestMessageAtRoomByWSLOG(const std::string& room) const = 0;
    virtual int64_t GetLatestTimeByRoomName(const std::string& room) const = 0;
    virtual int64_t LoadLatestTimeAtRoom(const std::string& room) const = 0;

    // The other player in a room for two.
    static std::string getParsonalUIDByRoomName(std::string room) {
        std::erase(room, '*');
        return room;
    }

protected:
    ~ChatClient() = default;
};

class StoreOffer {
public:
    virtual bool IsValidProductId(const std::string& id) const = 0;  // it can be bought there

protected:
    ~StoreOffer() = default;
};

// The player's account in the platform's game services. False: it wasn't taken.
class GamesAccount {
public:
    virtual Routine<bool> AchievementUnlock(std::string id, double progress) = 0;  // in percent
    virtual Routine<bool> LeaderboardSendScore(std::string id, int64_t score) = 0;

protected:
    ~GamesAccount() = default;
};

class RunningBattle {
public:
    virtual bool isAgainstBoss() const = 0;
    // A boss, raid or VS live that the player has asked for has yet to come, or to end.
    virtual bool isSpecialAwaited() const = 0;

protected:
    ~RunningBattle() = default;
};

}  // namespace game
