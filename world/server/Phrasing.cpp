/*
 * Rewrites a finished reply in place into the chosen dialect. write() goes through the result,
 * hands its objects to writePart(), and gives "pc" to leaveOutKnown() instead, under "nulls"
 * alone. Two memories last from answer to answer: the members that parts of each name have had,
 * and what each player has heard of her record. choose() empties both.
 */
#include "server/Phrasing.h"

#include <algorithm>

#include "server/GameServer.h"

namespace world {

const std::vector<GameServer::Dialect>& GameServer::dialects() {
    static const std::vector<Dialect> all = {
        {"plain", "as the sample world likes it"},
        {"brackets", "what is empty is [], as PHP has it"},
        {"nulls", "every member is there, with null where there is nothing to say"},
        {"terse", "an empty list is left out, and so is an empty result"},
        {"forgetful", "a call that comes again is carried out again, whatever its key"},
    };
    return all;
}

bool Phrasing::choose(std::string_view name) {
    const auto& all = GameServer::dialects();
    // An unknown name returns before the reset, so the dialect in use goes on with its memories.
    if (std::ranges::find(all, name, &GameServer::Dialect::name) == all.end()) return false;
    *this = Phrasing();
    mName = name;
    return true;
}

void Phrasing::write(json::object& reply, bool isHeard) {
    if (mName == "plain" || mName == "forgetful") return;
    if (mName == "nulls") reply["error"] = nullptr;
    json::value& whole = reply.at("result");
    json::object& result = whole.get_object();
    // Taken before "nulls" fills in members below, after which an empty result would no longer
    // look empty.
    const bool isEmpty = result.empty();
    const bool isLogin = result.contains("ssid");
    // What the player has stands in her own record and in lists, and there an empty one is news.
    for (auto& [key, value] : result) {
        mMembers["result"].emplace(key);
        json::object* part = value.if_object();
        if (part && key != "pc") writePart(*part, key);
        if (part && key == "pc" && mName == "nulls") {
            if (isLogin) mKnown.clear();
            leaveOutKnown(*part, isHeard);
        }
    }
    if (mName == "nulls") {
        for (const std::string& key : mMembers["result"]) result.emplace(key, nullptr);
    }
    if (!isEmpty) return;
    if (mName == "brackets") whole = json::array();
    if (mName == "nulls") whole = nullptr;
    if (mName == "terse") reply.erase("result");
}

void Phrasing::writePart(json::object& part, const std::string& name) {
    // The reference outlives the recursion below, for a std::map doesn't move its entries when new
    // names are added.
    std::set<std::string>& members = mMembers[name];
    for (auto member = part.begin(); member != part.end();) {
        const std::string key = member->key();
        json::value& value = member->value();
        members.insert(key);
        if (json::object* inner = value.if_object()) writePart(*inner, key);
        const bool isEmptyList = value.is_array() && value.get_array().empty();
        if (mName == "brackets" && value == json::object()) value = json::array();
        if (mName == "nulls" && isEmptyList) value = nullptr;
        // erase() returns the place to look at next, so no member is passed over.
        member = mName == "terse" && isEmptyList ? part.erase(member) : std::next(member);
    }
    if (mName != "nulls") return;
    for (const std::string& key : members) part.emplace(key, nullptr);
}

// But what an answer says of itself is always said.
void Phrasing::leaveOutKnown(json::object& pc, bool isHeard) {
    // Under "nulls", a member that she heard as 50 and that is still 50 goes out as null, while 60
    // goes out as 60. The copy is taken before that, so that real values are remembered. An answer
    // she doesn't hear empties the memory, and her next record goes out whole.
    json::object& known = mKnown[std::string(pc.at("uid").as_string())];
    json::object now = pc;
    for (auto& [key, value] : pc) {
        const json::value* before = known.if_contains(key);
        if (isHeard && before && *before == value && !key.starts_with('_')) value = nullptr;
    }
    known = isHeard ? std::move(now) : json::object();
}

}  // namespace world
