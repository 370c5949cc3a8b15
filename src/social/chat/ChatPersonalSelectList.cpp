/*
 * Fills the list of personal chats and the text that stands in for an empty one. DataListUpdate()
 * takes the partners from the pool, sorts them and makes a row of each; a tap on a row only
 * publishes its room, and the listener does the rest.
 */
#include "social/chat/ChatPersonalSelectList.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "pool/player/GuildQueries.h"
#include "shell/text/TextManager.h"
#include "social/chat/ChatEvents.h"
#include "social/chat/ChatManager.h"

namespace game {
namespace {

// Without their profiles there are no rows, but she has talked with them all the same.
bool isSomebodyUnreached() {
    const auto& pool = poolOf<GuildQueries>();
    const ChatManager& chat = ChatManager::Instance();
    return std::ranges::any_of(chat.getParsonalRoomNameAll(), [&](const std::string& room) {
        std::string uid = ChatManager::getParsonalUIDByRoomName(room);
        // Blocked partners and those without a profile on the server don't count, as asking again
        // wouldn't bring them a row.
        return !pool.getInteractUserData(uid) && !pool.getChatBlackListUser(uid) &&
               !chat.gonePlayers.contains(uid);
    });
}

}  // namespace

void ChatPersonalSelectCell::UpdateContent(const ChatPersonalSelectCellData& itemData) {
    Text_Name->setText(itemData.name);
    Text_Message->setText(itemData.latestMessage);
    itemIcon->UpdateContentByPath(
        AppDefine::GetResourceURL_VessamorIconByAssetID(itemData.playerIconID));
    img_marker->setActive(itemData.isMarker);
    // A cell may be filled again for another partner; without this, one tap would publish the
    // former room too.
    mTaps.clear();
    buttonPartner->onClick(mTaps,
                           [room = itemData.chatID] { publish(ChatPersonalSelectEvent{room}); });
}

void ChatPersonalSelectListScript::DataListUpdate(const std::vector<std::string>& namelist) {
    auto partners = poolOf<GuildQueries>().getChatPersonalList(namelist);
    ListNothingObject->setActive(partners.empty());
    // A missing profile outranks the connection: offline with one unreached partner, the text is
    // still the one for unreached, not for unconnected.
    ListNothingObject->find<Label>()->setText(
        TextManager::instance().Get(isSomebodyUnreached() ? "CHATBLOCKLIST_UNREACHED"
                                    : ChatManager::Instance().isConnected() ? "CHAT_NO_PARTNERS"
                                                                            : "CHAT_UNCONNECTED"));
    ScrollBarObject->setActive(!partners.empty());
    // Pairs compare isNew first, so an unread chat of time 100 stands before a read one of 900.
    // Equal pairs keep the pool's order.
    std::ranges::stable_sort(partners, std::greater(), [](const auto& partner) {
        return std::pair(partner.isNew, partner.timestamp);
    });
    std::vector<ChatPersonalSelectCellData> cells;
    for (const auto& partner : partners) {
        cells.push_back({static_cast<int>(cells.size()), partner.chatId, partner.Name,
                         partner.LatestMessage, partner.PlayerIconID, partner.isNew});
    }
    SetUpScroll(std::move(cells));
}

}  // namespace game
