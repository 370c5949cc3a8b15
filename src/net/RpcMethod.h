#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <ranges>
#include <string>
#include <vector>

#include "base/Game.h"
#include "records/replies/ResponseBody.h"

namespace game {

// What the server has answered, which is in the pool by then. Null: there is no answer, and if the
// player has tapped for it, she has been told and doesn't want to try again.
using Reply = std::shared_ptr<const data::responsebody>;

// Stands among the arguments of a call that may have to wait for others. If it doesn't hold when
// the call's turn has come, nothing is sent; it has told the player why, and the caller gets null.
struct OnlyIf {
    std::function<bool()> holds = [] { return true; };
};

// The server takes every argument as a text; some stand for nothing.
class RpcArguments : public std::vector<std::optional<std::string>> {
public:
    using vector::vector;
    void add(std::int32_t number) { push_back(std::to_string(number)); }
    void add(std::string text) { push_back(std::move(text)); }
    void add(std::nullopt_t) { emplace_back(); }
    void add(OnlyIf only) { condition = std::move(only); }
    void add(std::integral auto) = delete;  // the server has no other numbers
    // One argument for each element.
    template <std::ranges::range List>
        requires(!std::convertible_to<List, std::string>)
    void add(const List& list) {
        for (const auto& element : list) add(element);
    }

    OnlyIf condition;
    // Asked when an unasked call fails: she is told after all, and can go on without it.
    std::function<bool()> isWatched = [] { return false; };
};

// One thing that the game server can be asked for. To ask is to call it, with its arguments:
//     Reply reply = co_await NetworkManager::callGuildKick(guildId, memberId);
struct RpcMethod {
    // With it, the waiting sign covers everything until the answer. Unasked: she hasn't tapped for
    // it, and isn't told if it fails.
    enum Mask { NoMask, WithMask, Unasked };

    const char* name;
    Mask mask;
    // For a method that knows its arguments itself, or has to forget something before it asks anew.
    void (*prepare)(RpcArguments& arguments) = nullptr;

    template <class... Values>
    Routine<Reply> operator()(const Values&... values) const {
        RpcArguments arguments;
        (arguments.add(values), ...);
        return send(*this, std::move(arguments));
    }

private:
    static Routine<Reply> send(RpcMethod method, RpcArguments arguments);
};

}  // namespace game
