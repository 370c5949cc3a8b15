#pragma once

#include <boost/json/object.hpp>
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/records/Fields.h"
#include "server/battles/RaidBook.h"

namespace world {

namespace json = boost::json;
class Player;

struct Guild {
    enum Role : std::int32_t { Member, SubLeader, Leader };
    enum Rule : std::int32_t { ByApproval, AtOnce };
    static constexpr size_t kMostMembers = 50;
    struct Seat {
        std::string uid;
        std::int32_t role = Member;
        FIELDS(uid, role)
    };

    std::string id, name, introduction;
    std::int32_t level = 1, rule = ByApproval;
    std::vector<Seat> members;          // in the order in which they came; one of them leads
    std::vector<std::string> requests;  // who would like to join
    FIELDS(id, name, introduction, level, rule, members, requests)

    const Seat* seatOf(const std::string& uid) const;  // null: she is no member
    const std::string& leader() const;
    bool isFull() const { return members.size() >= kMostMembers; }
};

// A mayor whom nobody plays.
struct Neighbour {
    std::string name, introduce;
    std::int32_t level = 1, favourite = 0, power = 0, minutes_away = 0;
    FIELDS(name, introduce, level, favourite, power, minutes_away)
};

// What the players of one of the game's worlds share: its guilds, their requests, the raids that
// they fight together, and the neighbours. It begins as data/guilds.json says, and is kept in a
// file from its first change on; if that is damaged, it begins anew.
class Society {
public:
    struct Content {
        std::map<std::string, Guild> guilds;          // by id
        std::map<std::string, Neighbour> neighbours;  // by uid
        std::int32_t founded = 0;                     // how many guilds players have founded
        std::map<std::string, Raid> raids;            // with which players have called for help
        FIELDS(guilds, neighbours, founded, raids)
    };
    using FindPlayer = std::function<const Player*(const std::string& uid)>;  // null: nobody
    Society(std::string file, int world, FindPlayer findPlayer);

    int world() const { return mWorld; }
    const std::map<std::string, Guild>& guilds() const { return mContent.guilds; }
    const std::map<std::string, Neighbour>& neighbours() const { return mContent.neighbours; }
    const std::map<std::string, Raid>& raids() const { return mContent.raids; }
    // All of them null for none.
    const Guild* guild(const std::string& id) const;
    const Guild* guildOf(const std::string& uid) const;
    const Guild* wantedBy(const std::string& uid) const;  // where her request waits
    bool hasRequestsFor(const std::string& uid) const;    // that she may answer

    // What others may see of a player or a neighbour, as it is sent; empty for an unknown id.
    json::object profile(const std::string& uid, std::int64_t now) const;
    json::object record(const Guild& guild, std::int64_t now) const;

    // --- changes; whoever makes them has checked that they are allowed ---
    Guild& edit(const std::string& id);
    void found(const std::string& name, const std::string& uid);
    void admit(const std::string& id, const std::string& uid);
    void withdraw(const std::string& uid);  // her request, if she has one
    // Somebody follows a leader; the last to go ends the guild.
    void remove(const std::string& uid);
    void keepRaid(const Raid& raid);
    void dropRaid(const std::string& id);
    void leaveRaids(const std::string& uid);  // without her rewards
    // For a ready-made player: the guild's neighbours are as in the beginning, and she among them.
    void seat(const std::string& id, const std::string& uid, Guild::Role role);
    void restore(const std::string& id);

    // Does something with a player and this, and saves both. If that throws, neither has changed.
    void change(Player& player, const std::function<void()>& doing);
    // What the two files are to hold. It lies beside the society's until both do, and the next
    // start finishes what a server that was killed in between has left.
    struct Saving {
        static constexpr const char* kEnding = ".saving";
        std::string uid, player, society;
        FIELDS(uid, player, society)
    };
    // Called once it is on disk, within the call that did it.
    std::function<void(const Guild& guild, const std::string& uid)> onJoined;

private:
    void revert();  // to what was saved last

    std::string mFile;
    int mWorld;
    FindPlayer mFindPlayer;
    Content mContent, mSaved;
    bool mIsChanged = false;
    std::vector<std::string> mJoined;  // by the present change
};

}  // namespace world
