/*
 * Shows the player's PvP points and the prizes they buy, and carries out an exchange. The screen
 * fetches the offers first, then wires its button, follows the points and the reset time, and
 * fills the list. The list builds its rows from the pool, and a cell runs the exchange for its
 * row. After a success the row's list pointer leads back to UpdateList(), which rebuilds the rows
 * and has the screen redraw its header.
 */
#include "shop/pvp/ScreenPvpShop.h"

#include "characters/detail/ArgumentDialogVessamorDetailParam.h"
#include "common/dialogs/StillOffered.h"
#include "net/Call.h"
#include "net/KeepFresh.h"
#include "pool/battles/VersusQueries.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterItems.h"
#include "records/replies/PvpRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/lists/RefillInPlace.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {

void PVPShopItemCell::onStart() {
    mButtonPurchase->onClick(life(),
                             [this] { start(life(), exchange(mRow, mTextItemPriceNum->text())); });
    mButtonDetail->onClick(life(), [this] { openDetail(); });
}

void PVPShopItemCell::UpdateContent(const Data& row) {
    const auto& pool = poolOf<PlayerQueries>();
    const TextManager& texts = TextManager::instance();
    mRow = row;
    // With a limit of 5 and 2 exchanged, 3 are left. A count above the limit gives 0, not a
    // negative number.
    int64_t left = std::max<int64_t>(int64_t{row.mItemPossibleCount} - row.mItemChangedCount, 0);
    mTextItemName->setText(row.mItemName);
    mTextItemPossibleCount->setText(texts.GetConbineText(
        "PVP_CHANGESHOPCELL_ITEMPOSSIBLECOUNTUNIT",
        {row.mItemPossibleCount == 0 ? texts.Get("INFINITY") : std::to_string(left)}));
    mTextItemPriceNum->setText(texts.GetConbineText("PVP_CHANGESHOPPRICEUNIT", {row.mPrice}));
    mTextItemLineupPeriod->setText(TextManager::getTimeStampText(row.mLineupEnd));
    mItemIcon->UpdateContent(row.mSaleItemId, row.mSaleItemNum,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    // A limit of 0 also makes left 0, so it is tested by itself: such a prize stays on sale, while
    // one with 3 of 3 exchanged is switched off.
    mButtonPurchase->setInteractable(row.mItemPossibleCount < 1 || left > 0);

    const data::SD_Item* item = pool.getSDItemData(row.mSaleItemId);
    bool isHeart = item && pool.getItemIconDataByItemID(row.mSaleItemId).type ==
                               PlayerQueries::ITEMTYPE_AGENT_PIECE;
    // Set on every update, because a cell that showed a heart may get a row that isn't one. An id
    // without an item row counts as no heart.
    mVessamorID = isHeart ? item->agent_for : 0;
    mButtonDetail->object().setActive(isHeart);
}

Routine<> PVPShopItemCell::exchange(Data row, std::string priceText) {
    // Tested before the question is asked; having exactly the price is enough.
    if (poolOf<VersusQueries>().getPVPShopPoint() < row.mPrice) {
        co_await ask("DIALOG_PVPSHOP_POINTERROR");
        co_return;
    }
    bool isSure = co_await ask("DIALOG_PVPSHOP_CONFIRM", {priceText, row.mItemName});
    if (!isSure) co_return;
    Reply reply;
    // When the offer is gone, reply stays empty. That case and a failed purchase therefore both
    // end in FetchAnew(), with nothing announced.
    if (co_await isStillOffered(NetworkManager::callPvpShopList)) {
        reply = co_await call(NetworkManager::callPvpShopPurchaseProduct,
                              poolOf<PlayerQueries>().getPlayerID(), row.mShopId, 1);
    }
    if (!reply) co_return ScreenManager::Instance().FetchAnew();
    row.mListScript->UpdateList();
    announceExchange();
}

void PVPShopItemCell::openDetail() const {
    ScreenManager::Instance().AddDialog(ScreenName::DialogVessamorDetail,
                                        ArgumentDialogVessamorDetailParam::of(mVessamorID));
}

void PVPShopItemListScript::UpdateList() {
    DataListSet();
    if (motherscript) motherscript->UpdateWindow();
}

void PVPShopItemListScript::DataListSet() {
    std::vector<Data> rows;
    for (const auto& offer : poolOf<VersusQueries>().getPvpShopListAll()) {
        // A row shows the first product of its offer and no further ones.
        const data::product& content = valueAt(offer->product, 0);
        rows.push_back({std::to_string(offer->ID), std::to_string(content.item_id),
                        content.item_num, offer->item_name, offer->buy_limit, offer->exchange_cnt,
                        offer->price, offer->end, this});
    }
    show(std::move(rows), true);
}

void ScreenPvpShop::OnEnabledScreen() {
    text_VSPoint->setText("");
    text_ResetTime->setText("");
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::SHOP);
    start(shown(), fetchOffers());
}

Routine<> ScreenPvpShop::fetchOffers() {
    Reply reply = co_await call(NetworkManager::callPvpShopList);
    // Without offers the screen goes back to PvpTop by itself; btn_Back gets its handler after a
    // good reply.
    if (!reply) co_return OnBackKey();
    btn_Back->onClick(shown(), [this] { OnBackKey(); });
    auto shownNow = [] {
        const auto& pool = poolOf<VersusQueries>();
        return std::pair(pool.getPVPShopPoint(), pool.getPVPShopResetTime());
    };
    follow(shown(), shownNow, [this](const auto&) { UpdateWindow(); });
    keepFresh(*this, NetworkManager::callPvpShopList, [this](const auto&) { showAnew(); });
    // Has to come before UpdateList(), which skips the header while motherscript is null.
    list->SetMotherScript(this);
    list->UpdateList();
}

Routine<> ScreenPvpShop::fetchAgain() {
    // If the call fails, the rows on show stay as they are.
    if (co_await call(NetworkManager::callPvpShopList)) showAnew();
}

void ScreenPvpShop::showAnew() {
    refillInPlace(*list, [this] { list->UpdateList(); });
}

void ScreenPvpShop::UpdateWindow() {
    const auto& pool = poolOf<VersusQueries>();
    text_VSPoint->setText(TextManager::instance().GetConbineText("PVP_CHANGESHOPPOINTUNIT",
                                                                 {pool.getPVPShopPoint()}));
    text_ResetTime->setText(TextManager::getTimeStampText(pool.getPVPShopResetTime()));
}

void ScreenPvpShop::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::PvpTop);
}

}  // namespace game
