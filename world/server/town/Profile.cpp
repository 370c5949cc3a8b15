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

// Stores up to four arguments as 0 or 1 under the name and their place, such as "auto_sale_0" to
// "auto_sale_3". Flags whose argument is missing keep their old value, and a fifth argument is
// ignored.
void keepFlags(Call& call, const std::string& name) {
    json::object& flags = call.player.editPc().at("flags").as_object();
    for (size_t i = 0; i < call.arguments.size() && i < 4; ++i) {
        flags[name + std::to_string(i)] = call.number(i) != 0 ? 1 : 0;
    }
}

}  // namespace

// Hands back the very reference it was given, so the text must outlive the use of the result. A
// wrong length ends in a BadRequest, a forbidden word in a Refusal with its own code.
const std::string& checkedText(const std::string& text, size_t longest) {
    if (text.empty()) throw BadRequest("the text is empty");
    if (engine::utf16Length(text) > longest) throw BadRequest("the text is too long");
    for (std::string_view word : kNotForNames) {
        if (text.find(word) != text.npos) throw Refusal{kForbiddenWords};
    }
    return text;
}

const std::string& checkedName(const std::string& name, size_t longest) {
    bool isBlank = true;
    for (size_t at = 0; at < name.size();) {
        char32_t letter = engine::nextCodePoint(name, at);
        bool isControl = letter < 0x20 || (letter >= 0x7F && letter < 0xA0);
        if (isControl || letter == 0x2028 || letter == 0x2029)
            throw BadRequest("a name has a line break or the like");
        // Blanks of all widths, down to none.
        isBlank &= letter == ' ' || letter == 0xA0 || letter == 0x3000 || letter == 0xFEFF ||
                   (letter >= 0x2000 && letter <= 0x200F) || (letter >= 0x202F && letter <= 0x206F);
    }
    // An empty name also leaves isBlank true, as the loop never ran. It passes here so that
    // checkedText can turn it down as empty.
    if (!name.empty() && isBlank) throw Refusal{kForbiddenWords, "空白だけの名前は使えません。"};
    return checkedText(name, longest);
}

void addProfile(Methods& methods) {
    methods["misc/input_check"] = [](Call& call) { checkedName(call.text(0), kLongestName); };
    methods["misc/name_change"] = [](Call& call) {
        // The right side of an assignment runs first, so a bad name throws before editPc() is
        // called and before the deed is counted.
        call.player.editPc()["name"] = checkedName(call.text(0), kLongestName);
        countForMissions(call, Deed::ProfileChange);
    };
    methods["misc/introduce_change"] = [](Call& call) {
        call.player.editPc()["introduce"] = checkedText(call.text(0), kLongestMessage);
        countForMissions(call, Deed::ProfileChange);
    };
    methods["misc/auto_sale_settings"] = [](Call& call) {
        // A 0 in the player's VIP row locks the setting, and the throw comes before any flag is
        // touched.
        if (vipRowOf(call.player, call.master).at("auto_equip_sell") == 0)
            throw Refusal{kVipLevelTooLow};
        keepFlags(call, "auto_sale_");
    };
    methods["misc/push_notification_settings"] = [](Call& call) {
        keepFlags(call, "push_notification_");
    };
}

}  // namespace world
