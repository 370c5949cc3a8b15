/*
 * Turns presents into rows, fills the cells of the three tabs and handles their taps. A tap on a
 * present or a message starts sendUketori(), which calls the server, tells the outcome from the
 * reply itself and publishes ScreenPresentRefreshViewEvent, so that the box can be read from the
 * pool again. A row of the history makes no call and just opens its letter. showReceipt() serves
 * single receipts as well as those of a whole list, which set isAll.
 */
#include "meta/rewards/PresentLists.h"

#include "base/formats/TextTable.h"
#include "common/dialogs/DialogMessage.h"
#include "common/dialogs/RewardMessage.h"
#include "net/Call.h"
#include "pool/player/PlayerQueries.h"
#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

// Replies are read here in place of the pool, which keeps what an earlier one has said.
bool hasPartlyFailed(const data::responsebody& reply) {
    // A reply without presentboxs counts as one in which nothing failed.
    return reply.presentboxs && !reply.presentboxs->failed_receipt_present_items.empty();
}

void showPartFailed() {
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogMultipurpose,
        DialogMultipurposeParam("DIALOG_PRESENT_RECEIVEALL_PARTFAILED"));
}

void showLetter(const std::string& presentID, PresentQueries::PRESENTTAB tab) {
    ScreenManager::Instance().AddDialog(ScreenName::PresentMessageDetail,
                                        DialogMessageParam{presentID, tab});
}

void showStatus(const PresentCellData& present, Object& open, Object& expired, Button& button) {
    // Any status but CANRECEIVE shows the row as expired and takes its button away, so that it
    // can't be sent.
    bool canReceive = present.status == PresentQueries::CANRECEIVE;
    open.setActive(canReceive);
    button.object().setActive(canReceive);
    expired.setActive(!canReceive);
}

}  // namespace

void showReceipt(const data::responsebody& reply, bool isAll) {
    // One failed item is enough for this message, and the items that did arrive are then not
    // listed.
    if (hasPartlyFailed(reply)) return showPartFailed();
    std::vector<data::anyreward> items;
    if (reply.presentboxs) {
        for (const auto& present : reply.presentboxs->present_items) {
            // Null entries are passed over. Without presentboxs the message is shown with an empty
            // list.
            if (present) items.push_back(present->itemrec);
        }
    }
    RewardMessage{.isAll = isAll}.show(items);
}

void PresentListScript::UpdateList(const PresentQueries::Presents& presents) {
    std::vector<PresentCellData> rows;
    for (const auto& present : presents) {
        // A null entry makes no row, so a list of nothing but nulls counts as empty below.
        if (!present) continue;
        rows.push_back(
            {.status = poolOf<PresentQueries>().getPresentBox_UketoriStatus(*present),
             .rirekiStatus = PresentQueries::getPresentBox_RirekiStatus(*present),
             .message = withLineFeeds(present->message),
             .itemname = poolOf<PlayerQueries>().getSDItemDataName(present->itemrec.item_id),
             .itemID = present->itemrec.item_id,
             .itemCount = present->itemrec.num,
             .timestamp = present->limit_recieve_timestamp,
             .presentID = present->present_id});
    }
    // Has to come before the next line, which moves the rows away.
    nothingViewObject->setActive(rows.empty());
    showFromTop(std::move(rows));
}

void PresentItemCell::UpdateContent(const PresentCellData& present) {
    const TextManager& texts = TextManager::instance();
    text_Message->setText(present.message);
    text_ItemName->setText(texts.GetItemName_CountAdd(present.itemname, present.itemCount));
    text_kigen->setText(texts.GetPresentBoxReceiveLimit(present.timestamp));
    icon_housyu->UpdateContent(std::to_string(present.itemID), present.itemCount,
                               CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
}

// --- presents ---

void PresentUketoriCell::UpdateContent(const PresentCellData& present) {
    PresentItemCell::UpdateContent(present);
    showStatus(present, *uketoriOKBG, *kigengireBG, *uketoriButton);
    // UpdateContent() can run again on the same cell. The handler of the earlier present must go,
    // or one tap would send that one's ID too.
    mTaps.clear();
    // The handler copies the ID, because present is a reference that needn't outlive this call.
    uketoriButton->onClick(mTaps,
                           [this, id = present.presentID] { start(life(), sendUketori(id)); });
}

// Static and with its own copy of the ID, so it doesn't read the cell, which may show another
// present when the reply comes.
Routine<> PresentUketoriCell::sendUketori(std::string presentID) {
    Reply reply = co_await call(NetworkManager::callPresentReceiveOne, presentID);
    if (reply) showReceipt(*reply, false);
    // Published after a failure too, so the lists are refilled whatever the outcome.
    publish(ScreenPresentRefreshViewEvent{});
}

// --- messages ---

void PresentMessageCell::UpdateContent(const PresentCellData& present) {
    text_Message->setText(present.message);
    showStatus(present, *kaihuBG, *kigengireBG, *kaihubutton);
    mTaps.clear();
    kaihubutton->onClick(mTaps, [this, id = present.presentID] { start(life(), sendUketori(id)); });
}

Routine<> PresentMessageCell::sendUketori(std::string presentID) {
    constexpr auto kTab = PresentQueries::PRESENT_TAB_MESSAGE;
    auto& pool = poolOf<PresentQueries>();
    // Handed to the pool before the call, while the letter can still be found on the message tab.
    // showLetter() passes on just the ID and the tab.
    pool.SetTemporaryPresentData(pool.GetPresentMessageDataByID(presentID, kTab));
    Reply reply = co_await call(NetworkManager::callPresentReceiveOne, presentID);
    // A letter that had to stay in the box isn't opened; the notice takes its place.
    if (reply) hasPartlyFailed(*reply) ? showPartFailed() : showLetter(presentID, kTab);
    publish(ScreenPresentRefreshViewEvent{});
}

// --- the history ---

void PresentRirekiCell::UpdateContent(const PresentCellData& present) {
    PresentItemCell::UpdateContent(present);
    // Other rows hide the button, though the handler is set for them as well. As cells are filled
    // again, both states are set each time.
    bool isLetter = present.rirekiStatus == PresentQueries::MESSAGE;
    rirekiMessageBG->setActive(isLetter);
    kakuninButton->object().setActive(isLetter);
    mTaps.clear();
    kakuninButton->onClick(mTaps, [id = present.presentID] { OpenDetailDialog(id); });
}

void PresentRirekiCell::OpenDetailDialog(const std::string& presentID) {
    // Names the history's tab, where a letter that was just received is shown under
    // PRESENT_TAB_MESSAGE.
    showLetter(presentID, PresentQueries::PRESENT_TAB_RIREKI);
}

}  // namespace game
