// The player's guild: its record, who is in it, and who would like to be.
#include "server/social/Guilds.h"

#include "server/core/Player.h"
#include "server/Methods.h"

namespace world {
namespace {

constexpr int kNoSuchGuild = 1000;

// Null without one.
const json::object* guildOf(Player& player) {
    const json::value* guild = player.own().if_contains("guild");
    return guild ? guild->if_object() : nullptr;
}

const json::object& askedFor(Call& call) {
    const json::object* guild = guildOf(call.player);
    if (!guild || guild->at("org").at("org_id").as_string() != call.text(0))
        throw Refusal{kNoSuchGuild};
    return *guild;
}

bool isLed(const json::object& guild, const Player& player) {
    for (const json::value& member : guild.at("org").at("members").at("_").as_array()) {
        if (member.at("uid").as_string() == player.uid()) return member.at("perm") != 0;
    }
    return false;
}

}  // namespace

bool hasRequests(Player& player) {
    const json::object* guild = guildOf(player);
    return guild && isLed(*guild, player) && !guild->at("requests").as_array().empty();
}

void addGuilds(Methods& methods) {
    methods["union/home"] = [](Call& call) {
        json::array ours;
        if (const json::object* guild = guildOf(call.player)) ours.push_back(guild->at("org"));
        call.result["union"] = {{"our", std::move(ours)}};
    };
    methods["unionadm/members"] = [](Call& call) {
        json::array members = askedFor(call).at("members").as_array();
        members.insert(members.begin(), call.player.pc());
        call.result["union"] = {{"members", std::move(members)}};
    };
    methods["unionadm/requests"] = [](Call& call) {
        const json::object& guild = askedFor(call);
        if (!isLed(guild, call.player))
            throw BadRequest("only who leads a guild sees its requests");
        call.result["union"] = {{"members", guild.at("requests")}};
    };
}

}  // namespace world
