// What the player says about herself, and her settings.
#include "server/town/Profile.h"

#include "engine/core/Utf.h"
#include "server/core/Player.h"
#include "server/core/Vip.h"
#include "server/Methods.h"
#include "server/town/Missions.h"

namespace world {
namespace {

constexpr int kVipLevelTooLow = 19006, kForbiddenWords = 20001;
constexpr size_t kLongestName = 12;  // UTF-16 units
constexpr std::string_view kNotForNames[] = {"運営", "GM", "死ね"};

void keepFlags(Call& call, const std::string& name) {
    json::object& flags = call.player.editPc().at("flags").as_object();
    for (size_t i = 0; i < call.arguments.size() && i < 4; ++i) {
        flags[name + std::to_string(i)] = call.number(i) != 0 ? 1 : 0;
    }
}

}  // namespace

const std::string& checkedText(const std::string& text, size_t longest) {
    if (text.empty()) throw BadRequest("the text is empty");
    if (engine::utf16Length(text) > longest) throw BadRequest("the text is too long");
    for (std::string_view word : kNotForNames) {
        if (text.find(word) != text.npos) throw Refusal{kForbiddenWords};
    }
    return text;
}

void addProfile(Methods& methods) {
    methods["misc/input_check"] = [](Call& call) { checkedText(call.text(0), kLongestName); };
    methods["misc/name_change"] = [](Call& call) {
        call.player.editPc()["name"] = checkedText(call.text(0), kLongestName);
        countForMissions(call, Deed::ProfileChange);
    };
    methods["misc/introduce_change"] = [](Call& call) {
        call.player.editPc()["introduce"] = checkedText(call.text(0), kLongestMessage);
        countForMissions(call, Deed::ProfileChange);
    };
    methods["misc/auto_sale_settings"] = [](Call& call) {
        if (vipRowOf(call.player, call.master).at("auto_equip_sell") == 0)
            throw Refusal{kVipLevelTooLow};
        keepFlags(call, "auto_sale_");
    };
    methods["misc/push_notification_settings"] = [](Call& call) {
        keepFlags(call, "push_notification_");
    };
}

}  // namespace world
