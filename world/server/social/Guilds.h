#pragma once

#include <boost/json/object.hpp>
#include <cstdint>

namespace world {

namespace json = boost::json;
struct Call;
class Player;
class Society;

constexpr std::int64_t kLockAfterLeaving = 60 * 60;  // seconds until she may join another

// Others answer her request while she is away; her own record of it follows.
void updateGuildRequest(Player& player, const Society& society);
// A player from the time when her guild was a copy of her own takes her seat in the shared one.
void adoptOwnGuild(Player& player, Society& society);
// After every method: the same. She is told of a guild that she has come into, which counts for
// missions, and of one that she is no longer in.
void followGuild(Call& call);
// `union.our`, which is empty without a guild.
void writeOwnGuild(json::object& result, const Player& player, const Society& society,
                   std::int64_t now);

}  // namespace world
