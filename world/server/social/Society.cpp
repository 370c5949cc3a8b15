/*
 * Keeps a world's guilds, requests and raids, and saves them together with the player whose call
 * changes them. The methods that change something work on mContent and set mIsChanged; mSaved is
 * the state that the file has. Such calls belong inside change(), which runs them, writes the
 * files, and then takes mContent over into mSaved or goes back to it. Those who were admitted wait
 * in mJoined and are reported once everything is saved.
 */
#include "server/social/Society.h"

#include <algorithm>
#include <utility>

#include "engine/io/KeptFile.h"
#include "engine/records/ParsedJson.h"
#include "server/battles/Rows.h"
#include "server/core/Player.h"
#include "server/core/SaveFile.h"
#include "server/social/FirstGuilds.h"

namespace world {
namespace {

// Room for the numbers of guilds founded in one world, before those of the next begin.
constexpr int kGuildIdsOfAWorld = 10000;
// What others see of a player. A neighbour's profile is built with the same names, so a field
// added here belongs there, too.
constexpr const char* kPublicFields[] = {"uid",       "name",        "level",          "allpower",
                                         "introduce", "like_musume", "last_login_time"};

// One who comes to lead stands first, and the leader steps back.
void bringIn(Guild& guild, const Guild::Seat& seat) {
    if (seat.role != Guild::Leader) return guild.members.push_back(seat);
    for (Guild::Seat& member : guild.members)
        member.role = std::min<int>(member.role, Guild::SubLeader);
    guild.members.insert(guild.members.begin(), seat);
}

}  // namespace

const Guild::Seat* Guild::seatOf(const std::string& uid) const {
    // The pointer leads into the list and is lost when members are added or erased.
    auto found = std::ranges::find(members, uid, &Seat::uid);
    return found == members.end() ? nullptr : &*found;
}

const std::string& Guild::leader() const {
    // The first with the highest role. The list must not be empty, which remove() sees to by
    // erasing a guild with its last member.
    return std::ranges::max_element(members, {}, &Seat::role)->uid;
}

Society::Society(std::string file, int world, FindPlayer findPlayer)
    : mFile(std::move(file)), mWorld(world), mFindPlayer(std::move(findPlayer)) {
    auto take = [this](const std::string& text) { mSaved = engine::parsedJson<Content>(text); };
    // Without a whole file the world begins with the first guilds. Nothing is written until
    // something changes.
    if (engine::readOrSetAside(mFile, take) != engine::Kept::Whole) mSaved = firstGuilds();
    revert();
}

const Guild* Society::guild(const std::string& id) const {
    auto found = guilds().find(id);
    return found == guilds().end() ? nullptr : &found->second;
}

const Guild* Society::guildOf(const std::string& uid) const {
    // Goes through the guilds and stops at the first hit, so nobody may have two seats; admit()
    // doesn't check that, its callers do.
    for (const auto& [id, guild] : guilds()) {
        if (guild.seatOf(uid)) return &guild;
    }
    return nullptr;
}

const Guild* Society::wantedBy(const std::string& uid) const {
    for (const auto& [id, guild] : guilds()) {
        if (std::ranges::count(guild.requests, uid) > 0) return &guild;
    }
    return nullptr;
}

bool Society::hasRequestsFor(const std::string& uid) const {
    const Guild* guild = guildOf(uid);
    // Only those above a plain member can answer requests, so others are told of none.
    return guild && guild->seatOf(uid)->role != Guild::Member && !guild->requests.empty();
}

// --- as it is sent ---

json::object Society::profile(const std::string& uid, std::int64_t now) const {
    if (auto found = neighbours().find(uid); found != neighbours().end()) {
        const Neighbour& neighbour = found->second;
        return {{"uid", uid},
                {"name", neighbour.name},
                {"level", neighbour.level},
                {"allpower", neighbour.power},
                {"introduce", neighbour.introduce},
                {"like_musume", Player::agentId(neighbour.favourite)},
                {"last_login_time", now - neighbour.minutes_away * 60}};
    }
    json::object seen;
    const Player* player = mFindPlayer(uid);
    // An empty object stands for nobody: an unknown id, a player who hasn't begun yet, or one from
    // another world. Callers test for it.
    if (!player || player->isNew() || numberAt(player->pc(), "world") != mWorld) return seen;
    for (const char* field : kPublicFields) seen[field] = player->pc().at(field);
    return seen;
}

json::object Society::record(const Guild& guild, std::int64_t now) const {
    json::array roles;
    std::int64_t active = 0;
    for (const Guild::Seat& member : guild.members) {
        roles.push_back(json::object{{"uid", member.uid}, {"perm", member.role}});
        // The guild was last active when the latest of its members was.
        active =
            std::max(active, numberAt<std::int64_t>(profile(member.uid, now), "last_login_time"));
    }
    return {{"org_id", guild.id},
            {"name", guild.name},
            {"level", guild.level},
            {"world", mWorld},
            {"leader", guild.leader()},
            {"member_num", guild.members.size()},
            {"members", json::object{{"_", std::move(roles)}}},
            {"rule", json::object{{"level", 0}, {"mode", guild.rule}}},
            {"introduction", guild.introduction},
            {"acttime", active}};
}

// --- changes ---

Guild& Society::edit(const std::string& id) {
    // Set before the caller has changed anything, so ask for a guild here only to change it. An
    // unknown id throws.
    mIsChanged = true;
    return mContent.guilds.at(id);
}

void Society::found(const std::string& name, const std::string& uid) {
    // A founder must not go on waiting at another guild.
    withdraw(uid);
    mIsChanged = true;
    // World 3's first founded guild is 30001. The counter doesn't fall when a guild is dissolved,
    // so its id isn't given to a later one.
    std::string id = std::to_string(mWorld * kGuildIdsOfAWorld + ++mContent.founded);
    mContent.guilds[id] = {.id = id, .name = name, .members = {{uid, Guild::Leader}}};
}

void Society::admit(const std::string& id, const std::string& uid) {
    // Ends her request wherever it is, at this guild or another. Room and membership are for the
    // caller to check.
    withdraw(uid);
    edit(id).members.push_back({uid, Guild::Member});
    // Reported by change() after saving. found() and seat() don't add to it, so they cause no such
    // report.
    mJoined.push_back(uid);
}

void Society::withdraw(const std::string& uid) {
    // Without a request nothing is edited, and the society isn't marked as changed.
    if (const Guild* wanted = wantedBy(uid)) std::erase(edit(wanted->id).requests, uid);
}

void Society::remove(const std::string& uid) {
    const Guild* hers = guildOf(uid);
    if (!hers) return;
    // A copy, because the guild that holds the id may be erased below.
    std::string id = hers->id;
    auto& members = edit(id).members;
    std::erase_if(members, [&](const Guild::Seat& member) { return member.uid == uid; });
    if (members.empty()) {
        // Its open requests go with it.
        mContent.guilds.erase(id);
    } else {  // the leader; else the sub-leader or member who came first
        // Of a Member, a SubLeader and another SubLeader, in this order, the second becomes
        // leader; a leader who is still there just keeps her role.
        std::ranges::max_element(members, {}, &Guild::Seat::role)->role = Guild::Leader;
    }
}

void Society::keepRaid(const Raid& raid) {
    Raid& kept = mContent.raids[raid.id];
    // An equal raid isn't marked as a change, which saves writing the file.
    if (kept == raid) return;
    kept = raid;
    mIsChanged = true;
}

void Society::dropRaid(const std::string& id) {
    mIsChanged |= mContent.raids.erase(id) > 0;
}

void Society::leaveRaids(const std::string& uid) {
    // The erasing is done for each raid, even once the mark is set, as |= doesn't stop early. A
    // raid that awaits nobody any more is then dropped.
    for (auto& [id, raid] : mContent.raids) mIsChanged |= std::erase(raid.awaited, uid) > 0;
    std::erase_if(mContent.raids, [](const auto& raid) { return raid.second.awaited.empty(); });
}

void Society::restore(const std::string& id) {
    mIsChanged = true;
    Guild& guild = mContent.guilds[id];
    // Puts the guild back as it was at the world's beginning and keeps the present one for the
    // loops below. An id that isn't among the first guilds throws.
    Guild before = std::exchange(guild, firstGuilds().guilds.at(id));
    for (const Guild::Seat& member : before.members) {
        // The fresh guild has its own neighbours already, so only players are brought over, in
        // their old order and while there is room.
        if (neighbours().contains(member.uid) || guild.isFull()) continue;
        // A player who led leads again, and the neighbour in her place steps back.
        bringIn(guild, member);
    }
    for (const std::string& uid : before.requests) {
        // A guild that admits at once keeps no requests, so they are carried over only where
        // somebody has to approve them.
        if (!neighbours().contains(uid) && guild.rule == Guild::ByApproval)
            guild.requests.push_back(uid);
    }
}

void Society::seat(const std::string& id, const std::string& uid, Guild::Role role) {
    // First the restoring, which keeps the players already seated there, then the new seat; the
    // other way round she would be treated as one of the former members.
    restore(id);
    bringIn(edit(id), {uid, role});
}

void Society::revert() {
    // These three belong together: content taken back with the mark or the list left standing
    // would be saved or reported later.
    mContent = mSaved;
    mIsChanged = false;
    mJoined.clear();
}

// This is written first, and written back if the player then can't be.
void Society::change(Player& player, const std::function<void()>& doing) {
    // Holds the player and the society in one file, from which Societies::finish can complete both
    // after an interruption between the two writes.
    const std::string saving = mFile + Saving::kEnding;
    bool isBegun = false;
    try {
        player.change([&] {
            doing();
            // Then the player is saved alone, without the joint file.
            if (!mIsChanged) return;
            const std::string content = engine::writeJson(mContent);
            saveFile(saving, engine::writeJson(Saving{player.uid(), player.text(), content}));
            // Set once the joint file is written: from here on the society's own file may be new,
            // and a failure has to undo it.
            isBegun = true;
            saveFile(mFile, content);
        });
    } catch (...) {
        if (isBegun) {
            const std::string before = engine::writeJson(mSaved);
            const bool isBack = engine::files::write(mFile, before);
            // Left there, it would make the next start carry out the change that has just failed.
            engine::files::remove(saving);
            if (!isBack) engine::files::write(mFile, before);  // a full disk has room for it now
        }
        // Whoever is in mJoined came through edit(), so the mark covers that list, too.
        if (mIsChanged) revert();
        throw;
    }
    // Player and society are both saved, so the joint file has done its work.
    if (isBegun) engine::files::remove(saving);
    if (std::exchange(mIsChanged, false)) mSaved = mContent;
    // The list is emptied before anybody is called, so that nobody is reported twice.
    for (const std::string& uid : std::exchange(mJoined, {})) {
        // Looked up again, since the same change may have removed her after she was admitted.
        const Guild* guild = guildOf(uid);
        if (guild && onJoined) onJoined(*guild, uid);
    }
}

}  // namespace world
