/*
 * Turns the pressed rarity and rank buttons into a filter and passes it on to a confirmation. The
 * pressed buttons live as bits in mRarityFlags and mRankFlags; a click flips one bit, and
 * UpdateButtons then redraws and saves from these flags. The decision translates bits into values.
 * A sale hands on the values themselves, while combining looks up the parts here and hands on
 * finished rows.
 */
#include "equipment/selling/DialogEquipPartsBulkSell.h"

#include <span>

#include "base/settings/SettingSaveData.h"
#include "equipment/combining/EquipPartsCombineItemListScript.h"
#include "equipment/selling/DialogEquipPartsBulkSellConfirm.h"
#include "pool/core/Values.h"
#include "pool/equipment/WarehouseQueries.h"
#include "pool/player/PlayerQueries.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

namespace {

// Bit i belongs to button i: flags of 5, binary 101, light the first and third buttons and darken
// the others.
void showFlags(std::span<CustomButton* const> buttons, int flags) {
    for (size_t i = 0; i < buttons.size(); ++i) {
        bool isOn = flags >> i & 1;
        buttons[i]->object().get<CustomToggle>()->setOn(isOn);
        buttons[i]->label()->setColor(isOn ? Color{1, 1, 1} : Color{0, 0, 0});
    }
}

// Picks the values whose bits are set, in the order of the array. Flags of 5 over the rarities 5,
// 6, 7, 8 give 5 and 7; flags of 0 give an empty list, which stands for no restriction.
std::vector<int32_t> chosenOf(std::span<const int32_t> values, int flags) {
    std::vector<int32_t> chosen;
    for (size_t i = 0; i < values.size(); ++i) {
        if (flags >> i & 1) chosen.push_back(values[i]);
    }
    return chosen;
}

}  // namespace

void DialogEquipPartsBulkSell::OnEnabledScreen() {
    const auto* given = argument<ArgumentDialogEquipPartsBulkParam>();
    // Opened without an argument, the dialog is for selling and has no callback.
    mParam = given ? *given : ArgumentDialogEquipPartsBulkParam();
    bool isSale = mParam.BulkType == EquipPartsBulkType::Sell;
    const TextManager& texts = TextManager::instance();
    mTextTitle->setText(texts.Get(isSale ? "PARTS_BULK_SELL" : "PARTS_BULK_COMBINE"));
    mButtonDecide->setText(texts.Get(isSale ? "PARTS_BULK_TO_SELL" : "PARTS_BULK_TO_COMBINE"));
    mSignSell->setActive(isSale);
    mSignCombine->setActive(!isSale);

    StockDialog::OnEnabledScreen();
    mButtonDecide->onClick(shown(), [this] { OnClickedDecideButton(); });
    for (size_t i = 0; i < mRarityButtons.size(); ++i) {
        // The index is captured by value, as the loop variable is gone by the time of a click.
        mRarityButtons[i]->onClick(shown(), [this, i] { OnClickedRarityButton(i); });
    }
    for (size_t i = 0; i < mRankButtons.size(); ++i) {
        mRankButtons[i]->onClick(shown(), [this, i] { OnClickedRankButton(i); });
    }
    InitializedButtons();
}

void DialogEquipPartsBulkSell::InitializedButtons() {
    // Starts with no button pressed. Nothing is saved here, so the stored flags change with the
    // first click and not with the opening.
    mRarityFlags = mRankFlags = 0;
    showFlags(mRarityButtons, 0);
    showFlags(mRankButtons, 0);
}

void DialogEquipPartsBulkSell::OnClickedRarityButton(size_t rarity) {
    // The exclusive or presses a released button and releases a pressed one; the third button,
    // index 2, flips the value 4.
    mRarityFlags ^= 1 << rarity;
    UpdateButtons();
}

void DialogEquipPartsBulkSell::OnClickedRankButton(size_t rank) {
    mRankFlags ^= 1 << rank;
    UpdateButtons();
}

void DialogEquipPartsBulkSell::UpdateButtons() {
    // Both rows are drawn from the flags, so a toggle can't drift from the bit that it stands for.
    showFlags(mRarityButtons, mRarityFlags);
    showFlags(mRankButtons, mRankFlags);
    localPreferences().together([this] {
        SettingSaveData::SavePartsFilterRarityFlags(mRarityFlags);
        SettingSaveData::SavePartsFilterRankFlags(mRankFlags);
    });
}

void DialogEquipPartsBulkSell::OnClickedDecideButton() {
    auto rarities = chosenOf(RARITY_BUTTON_RARITY_NUM, mRarityFlags);
    auto ranks = chosenOf(RANK_BUTTON_RANK_NUM, mRankFlags);
    if (mParam.BulkType == EquipPartsBulkType::Sell) {
        // Passes the filter and not the parts; the confirmation finds them itself and reports a
        // finished sale through the callback.
        return openOnce(ScreenName::DialogEquipPartsBulkSellConfirm,
                        ArgumentDialogEquipPartsBulkSellConfirmParam{rarities, ranks,
                                                                     mParam.onCompletedPartsBulk});
    }
    std::vector<EquipPartsCombineItemCellData> rows;
    for (const std::string& part :
         poolOf<WarehouseQueries>().ChooseFilterEquipPartsIdList(rarities, ranks)) {
        int32_t id = toNumber(part);
        // Parts that can't be combined even once are left out.
        if (possibleCombines(id) > 0)
            rows.push_back({id, poolOf<PlayerQueries>().getItemHaveNum(id)});
    }
    // Gives the rows a fixed order by id, whatever order the pool has returned.
    std::ranges::sort(rows, {}, &EquipPartsCombineItemCellData::mID);
    openOnce(ScreenName::DialogEquipPartsCombineConfirm,
             ArgumentDialogEquipPartsCombineConfirmParam{EquipPartsQuantityType::Bulk, rows});
}

}  // namespace game
