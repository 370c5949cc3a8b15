// The present box.
#include "server/town/Presents.h"

#include <algorithm>
#include <unordered_map>

#include "server/core/Calendar.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/goods/Depot.h"
#include "server/Methods.h"

namespace world {
namespace {

constexpr int kExpired = 2003, kNoLongerThere = 15000;

// addPresent writes 0 here, and receive the time of taking.
bool isTaken(const json::value& present) {
    return present.at("recieve_timestamp") != 0;
}

bool hasExpired(const json::value& present, std::int64_t now) {
    // At the very second of the limit it can still be taken.
    return present.at("limit_recieve_timestamp").to_number<std::int64_t>() < now;
}

// When it was taken, or else can't be any more.
std::int64_t endOf(const json::value& present) {
    return present.at(isTaken(present) ? "recieve_timestamp" : "limit_recieve_timestamp")
        .to_number<std::int64_t>();
}

json::array& boxOf(Player& player) {
    // The box is made on first use. Fetch it anew after changing the player, for a reference into
    // her record need not outlive that.
    json::value& box = player.own()["presents"];
    return box.is_array() ? box.get_array() : box.emplace_array();
}

// Gold and prisms are compared first, so the ranges needn't heed their ids. Of the rest, 10000 to
// 10999 are girls and 20000 to 29999 buildings; 11000 or 40401 is a plain item.
int typeOf(int item) {
    enum { Girl = 4, Building = 5, Item = 6, Gold = 20, Prism = 30 };
    return item == Player::kGold               ? Gold
           : item == Player::kPrism            ? Prism
           : item / 10000 == 1 && item < 11000 ? Girl
           : item / 10000 == 2                 ? Building
                                               : Item;
}

// All five lists, empty ones too: a client keeps what it had of one that is left out.
// Places in the box hold only until then, for what has long been over goes.
void sendBox(Call& call, json::array given = {}, json::array failed = {}) {
    json::array& box = boxOf(call.player);
    auto isLongOver = [&](const json::value& present) {
        // Counted from the taking or, if never taken, from the limit. What was taken on day 10
        // goes once day 40 is past, so expired presents still show for 30 days.
        return endOf(present) < call.now - 30 * Calendar::kDay;
    };
    box.erase(std::remove_if(box.begin(), box.end(), isLongOver), box.end());

    json::array waiting, messages, received;
    for (const json::value& present : box) {
        // Being taken decides first, so a message that was taken moves to the histories.
        bool isMessage = !present.at("char_message").as_string().empty();
        (isTaken(present) ? received : isMessage ? messages : waiting).push_back(present);
    }
    auto canBeTaken = [&](const json::value& present) { return !hasExpired(present, call.now); };
    // Those that have expired sink to the end, and both groups keep the order of the box.
    std::ranges::stable_partition(waiting, canBeTaken);
    std::ranges::stable_partition(messages, canBeTaken);
    // Newest first; presents taken in one call share a time and stay in the order of the box.
    std::ranges::stable_sort(received, std::greater(), [](const json::value& present) {
        return present.at("recieve_timestamp").to_number<std::int64_t>();
    });
    call.result["presentboxs"] = {{"present_lists", std::move(waiting)},
                                  {"present_char_messages", std::move(messages)},
                                  {"present_histories", std::move(received)},
                                  {"present_items", std::move(given)},
                                  {"failed_receipt_present_items", std::move(failed)}};
}

void receive(Call& call) {
    if (call.arguments.empty()) throw Refusal{kNoLongerThere};
    // Maps ids to positions in the box. They hold throughout the loop, as sendBox removes old
    // presents only afterwards.
    std::unordered_map<std::string, size_t> places;
    for (size_t i = 0; const json::value& present : boxOf(call.player))
        places.emplace(present.at("present_id").as_string(), i++);

    json::array given, failed;
    // Asked once and then reckoned down below as buildings are handed out.
    int room = freePlaces(call.player, call.master);
    for (size_t i = 0; i < call.arguments.size(); ++i) {
        auto place = places.extract(call.text(i));  // so that none is named twice
        if (!place) throw Refusal{kNoLongerThere};
        // A copy, which is marked and written back only after the giving.
        json::value present = boxOf(call.player)[place.mapped()];
        if (isTaken(present)) throw Refusal{kNoLongerThere};
        if (hasExpired(present, call.now)) throw Refusal{kExpired};

        int item = present.at("itemrec").at("item_id").to_number<int>();
        int number = present.at("itemrec").at("num").to_number<int>();
        if (call.master.row("equip", item)) {
            // No refusal: the present stays in the box untaken and the rest go on. With room for
            // 2, a present of 3 fails, but one of 1 behind it is still taken.
            if (number > room) {
                failed.push_back(json::object{{"item_id", item}});
                continue;
            }
            room -= number;
        }
        call.player.give(item, number, call.now);
        present.as_object()["recieve_timestamp"] = call.now;
        boxOf(call.player)[place.mapped()] = present;
        given.push_back(std::move(present));
    }
    sendBox(call, std::move(given), std::move(failed));
}

}  // namespace

json::object rewardOf(int item, int number) {
    return {{"item_type", typeOf(item)}, {"item_id", item}, {"num", number}};
}

// Puts a present into the box and returns a copy, for callers that tell the client about it. The
// cause must have a row in presentspec, which sets the days it keeps: with an expire of 7, the
// limit is the time of sending plus 7 days.
json::object addPresent(Player& player, const Master& master, const Present& present) {
    const json::object& cause = master.need("presentspec", present.cause);
    std::int64_t until = present.sent + cause.at("expire").to_number<int>() * Calendar::kDay;
    const json::object* girl = master.row("agent", present.girl);
    json::value message = cause.at("message");
    // Without a row for the girl, the message of the cause stands.
    if (girl) {
        std::string name(girl->at("name").as_string());
        std::erase(name, ' ');
        message = name + "からのお便りです。";
    }
    // The key "recieve_timestamp" is spelled the same wherever the box is read, so it can't be
    // changed here alone.
    json::object sent{{"uid", player.uid()},
                      {"present_id", player.newId()},
                      {"timestamp", present.sent},
                      {"limit_recieve_timestamp", until},
                      {"message", message},
                      {"char_message_agent_id", present.girl},
                      {"char_message", present.words},
                      {"itemrec", rewardOf(present.item, present.number)},
                      {"recieve_timestamp", 0}};
    boxOf(player).push_back(sent);
    return sent;
}

bool hasPresents(Player& player, std::int64_t now) {
    // Messages count as well, and so do buildings for which there is no room at present.
    return std::ranges::any_of(boxOf(player), [&](const json::value& present) {
        return !isTaken(present) && !hasExpired(present, now);
    });
}

void addPresents(Methods& methods) {
    methods["presentbox/list"] = [](Call& call) { sendBox(call); };
    methods["presentbox/receipts"] = receive;
}

}  // namespace world
