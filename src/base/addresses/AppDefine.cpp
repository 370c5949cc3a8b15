/*
 * Builds the addresses that take more than joining fixed parts: the support mail with its body
 * filled in, the shortened version, and pictures whose number is padded, capped or chosen. Page
 * addresses are read from PageAddresses at each call, so they change once the version file has
 * been read.
 */
#include "base/addresses/AppDefine.h"

#include <algorithm>

#include "base/addresses/PageAddresses.h"
#include "base/Connected.h"
#include "base/formats/Wording.h"
#include "base/helpers/CommonEnum.h"
#include "engine/net/Url.h"

namespace game {
namespace {

std::string supportMail(const char* bodyId, const std::vector<TextValue>& values) {
    std::string address = PageAddresses::supporturl;
    if (address.empty()) address = BuildSettings::get().supportAddress;
    // An address like name@host needs the scheme; one with a colon, be it mailto:name@host or a
    // page, brings its own.
    const bool isBare = address.find('@') != address.npos && address.find(':') == address.npos;
    // Escaped, because a space, an & or a line break in the text would break the address.
    // Connected throws while no Wording is connected.
    return (isBare ? "mailto:" : "") + address + "?body=" +
           engine::percentEscaped(Connected<Wording>::get().GetConbineText(bodyId, values));
}

}  // namespace

std::string AppDefine::getURL_Store() {
    return PageAddresses::store_url;
}
std::string AppDefine::getNoticeInfoPath() {
    return PageAddresses::infourl;
}
std::string AppDefine::getLegalFilePath() {
    return PageAddresses::legalurl;
}

std::string AppDefine::getURL_SupportByTitle(const engine::DeviceInfo& device) {
    // The values have no names, only places: the model comes before the system here, but after it
    // in the mail of a player who is logged in.
    return supportMail("SUPPORTMAIL_BODY_BYTITLE",
                       {device.model, device.operatingSystem, getApplicationVersion()});
}

std::string AppDefine::getURL_SupportByLogined(const engine::DeviceInfo& device,
                                               const std::string& worldName,
                                               const std::string& playerId,
                                               const std::string& playerName) {
    return supportMail("SUPPORTMAIL_BODY_BYLOGINED",
                       {worldName, playerId, playerName, device.operatingSystem, device.model,
                        getApplicationVersion()});
}

std::string AppDefine::getApplicationVersion() {
    std::string version = BuildSettings::get().applicationVersion;
    size_t end = 0;
    for (int parts = 0; parts < 3 && end != version.npos; ++parts) {
        end = version.find('.', end + (parts > 0));
    }
    return version.substr(0, end);
}

std::string AppDefine::GetResourceURL_VessamorStandGraphic(int number) {
    return image("Chara/full/img_vessamor_", TextValue(number).in("D5"));
}

std::string AppDefine::getResourceURL_PVPEXCHANGESHOPICON(int id) {
    constexpr int kLastIcon = 2;
    // Ids above 2 share the last icon, so 5 gives the picture of 2; lower ones are not limited.
    return image("Icon/128/14_0000_", TextValue(std::min(id, kLastIcon)).in("D4"));
}

std::string AppDefine::getResourceURL_RESOUCEITEMICON(int costType) {
    // Stays for a cost type that is none of the three below.
    const char* icon = "13_0000_0201";
    if (costType == shop_cost_type_DEF::GOLD) icon = "13_0000_0202";
    if (costType == shop_cost_type_DEF::SILVER) icon = "13_0000_0210";
    if (costType == shop_cost_type_DEF::JEWELTICKET) icon = "13_0000_0211";
    return image("Icon/40/", icon);
}

}  // namespace game
