/*
 * Sets up a new player in a temporary folder and runs server methods on it directly. `ask()` calls
 * a method by name and gathers its reply, with the player's changes, in `result`; `call()` then
 * turns the "battle" part into the client's record. Clock, random numbers and society last through
 * the calls of one fixture, so a test can move `now` ahead between them.
 */
#pragma once

#include <gtest/gtest.h>

#include <boost/json/serialize.hpp>

#include "engine/io/TemporaryFolder.h"
#include "records/replies/BattleRecords.h"
#include "server/accounts/Beginning.h"
#include "server/accounts/ReadyPlayers.h"
#include "server/battles/Estimate.h"
#include "server/battles/Teams.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/GameServer.h"
#include "server/Methods.h"
#include "server/social/Society.h"

inline const world::Master& master() {
    // Read once and shared by the tests of a process, which is why it's const.
    static const world::Master master(world::GameServer::dataFolder() + "/master.json");
    return master;
}

// Into one of the client's records.
template <class Record>
Record as(const boost::json::object& sent) {
    Record record;
    std::string error;
    EXPECT_TRUE(engine::parseJson(boost::json::serialize(sent), record, &error)) << error;
    return record;
}

// A new player on the server's side alone, whose methods are called without a wire.
struct Mayor {
    Mayor() {
        player.change([&] { world::begin(player, master(), 1, now); });
    }
    void become(const std::string& name) {
        world::ReadyPlayers ready(world::GameServer::dataFolder() + "/players.json");
        ready.order(name);
        player.change([&] { ready.deliver(player, master(), now); });
    }

    using Arguments = std::vector<std::optional<std::string>>;
    // Leaves the whole reply in `result`.
    void ask(const std::string& method, Arguments arguments = {}) {
        result.clear();
        world::Call made{master(), player, now, random, result, std::move(arguments)};
        made.society = &society;
        player.change([&] {
            methods.at(method)(made);
            // After the method, so that what it has changed is in the reply.
            player.writeChanges(result);
        });
    }
    game::data::responses_battle call(const std::string& method, const std::vector<int>& numbers) {
        Arguments arguments;
        for (int number : numbers) arguments.emplace_back(std::to_string(number));
        ask(method, std::move(arguments));
        return as<game::data::responses_battle>(result.at("battle").as_object());
    }
    game::data::result_estimate estimate() {
        return as<game::data::result_estimate>(world::Estimate::write(player, master()));
    }

    // Declared first because the player and the society take their paths from it, and so it's also
    // destroyed after them.
    TemporaryFolder folder;
    world::Player player{folder.path() + "/player.json", "1"};
    world::Society society{folder.path() + "/guilds.json", 1, [](auto&) { return nullptr; }};
    world::Methods methods = world::allMethods();
    std::int64_t now = 1746846000;
    std::mt19937 random{1};
    boost::json::object result;
};
