// The present box.
#include "server/town/Presents.h"

#include <algorithm>

#include "server/core/Calendar.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/Methods.h"

namespace world {
namespace {

json::array& boxOf(Player& player) {
    json::value& box = player.own()["presents"];
    return box.is_array() ? box.get_array() : box.emplace_array();
}

int typeOf(int item) {
    enum { Girl = 4, Building = 5, Item = 6, Gold = 20, Prism = 30 };
    return item == Player::kGold               ? Gold
           : item == Player::kPrism            ? Prism
           : item / 10000 == 1 && item < 11000 ? Girl
           : item / 10000 == 2                 ? Building
                                               : Item;
}

}  // namespace

json::object rewardOf(int item, int number) {
    return {{"item_type", typeOf(item)}, {"item_id", item}, {"num", number}};
}

json::object addPresent(Player& player, const Master& master, const Present& present) {
    const json::object& cause = *master.row("presentspec", present.cause);
    std::int64_t until = present.sent + cause.at("expire").to_number<int>() * Calendar::kDay;
    json::object sent{{"uid", player.uid()},
                      {"present_id", player.newId()},
                      {"timestamp", present.sent},
                      {"limit_recieve_timestamp", until},
                      {"message", cause.at("message")},
                      {"char_message_agent_id", present.girl},
                      {"char_message", present.words},
                      {"itemrec", rewardOf(present.item, present.number)},
                      {"recieve_timestamp", 0}};
    boxOf(player).push_back(sent);
    return sent;
}

bool hasPresents(Player& player, std::int64_t now) {
    return std::ranges::any_of(boxOf(player), [&](const json::value& present) {
        return present.at("recieve_timestamp") == 0 &&
               present.at("limit_recieve_timestamp").to_number<std::int64_t>() >= now;
    });
}

void addPresents(Methods& methods) {
    methods["presentbox/list"] = [](Call& call) {
        json::array waiting, messages, received;
        for (const json::value& present : boxOf(call.player)) {
            bool isMessage = !present.at("char_message").as_string().empty();
            (present.at("recieve_timestamp") != 0 ? received
             : isMessage                          ? messages
                                                  : waiting)
                .push_back(present);
        }
        call.result["presentboxs"] = {{"present_lists", std::move(waiting)},
                                      {"present_char_messages", std::move(messages)},
                                      {"present_histories", std::move(received)}};
    };
}

}  // namespace world
