/*
 * Lists the players that the player has blocked in the chat, from the profiles in the pool.
 * Opening the screen fetches the profiles first if they are not pooled yet, then builds the rows
 * and the count. A later update event rebuilds both from the pool without fetching. A tap on a
 * cell asks the server for the data of the player it shows.
 */
#include "social/players/ScreenChatBlockList.h"

#include "net/NetworkManager.h"
#include "pool/characters/CharacterQueries.h"
#include "pool/player/GuildQueries.h"
#include "records/replies/GuildRecords.h"
#include "shell/display/FadeManager.h"
#include "shell/display/InputLock.h"
#include "shell/text/TextManager.h"
#include "social/chat/ChatAcquaintances.h"
#include "social/players/Introduction.h"

namespace game {

void ChatBlockCell::onStart() {
    // Reads uID at the tap, not at the binding, so a cell that has been given another player asks
    // for that one.
    btn_Kakunin->onClick(life(),
                         [this] { NetworkManager::Instance().SendGetInteractUserData(uID); });
}

void ChatBlockCell::UpdateContent(const ChatBlockCellData& data) {
    uID = data.uID;
    Text_Name->setText(data.name);
    Text_Rank->setText(data.rank);
    Text_Message->setText(inLines(data.message, 1));
    // The letter before the ID is cut off: "c1001" gives "1001". An empty ID is caught first,
    // because substr(1) would throw on it.
    Image_Icon->UpdateContentByPath(
        poolOf<CharacterQueries>().getFavoriteVessamorByVessamorIDString(
            data.vessamorID.empty() ? "" : data.vessamorID.substr(1)));
}

void ChatBlockListScript::DataListUpdate() {
    const auto& pool = poolOf<GuildQueries>();
    std::vector<ChatBlockCellData> rows;
    for (const auto& profile : pool.getChatBlockList()) {
        const data::pcrec& player = profile->pc;
        rows.push_back(
            {player.uid, player.name, player.introduce,
             TextManager::instance().GetConbineText("CHAT_PLAYER_RANK_V", {player.level}),
             player.like_musume});
    }
    ListNothingObject->setActive(rows.empty());
    // Without their profiles there are no rows, but they are blocked all the same.
    mTextNothing->setText(TextManager::instance().Get(
        pool.getChatBlockUserUIDList().empty() ? "CHATBLOCKLIST_NONE" : "CHATBLOCKLIST_UNREACHED"));
    ScrollBarObject->setActive(!rows.empty());
    showFromTop(std::move(rows));
}

void ScreenChatBlockList::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    if (!InputLock::isHeld()) FadeManager::Instance().ScreenBaseMaskEnable(false);
    closeWith({buttonOK}, buttonOut);
    // Received before fill() starts, so a change that comes during the fetch is drawn at once, and
    // fill() draws again after it.
    receive<ScreenChatBlockListUpdateEvent>(shown(), [this](const auto&) { UpdteView(); });
    start(shown(), fill());
}

// A card that was open since has left only its own profile in the pool.
Routine<> ScreenChatBlockList::fill() {
    // While the fetch runs, the list is hidden and the count blank, so that a half-filled pool is
    // not taken for the whole list. UpdteView() shows it again.
    if (!areAcquaintancesPooled()) {
        listScript_Block->object().setActive(false);
        text_ListCount->setText("");
        co_await fetchAcquaintances();
    }
    UpdteView();
}

void ScreenChatBlockList::UpdteView() {
    listScript_Block->object().setActive(true);
    listScript_Block->DataListUpdate();
    // Counts the rows that DataListUpdate() has just made, so it must come second. Five blocked
    // players with three profiles count as 3.
    text_ListCount->setText(TextManager::instance().GetConbineText(
        "CHATBLOCKLISTCOUNT_V", {listScript_Block->getListCount()}));
}

}  // namespace game
