/*
 * Confirms and carries out a combine of parts, single or bulk. Showing the dialog fills
 * listEquipPartsCombineNum, from which the count, the request and the later result list are all
 * taken, so what is shown is what is sent. A tap on Yes runs combine(), which checks for room,
 * then SendCombineParts(), then perform(), which opens the result.
 */
#include "equipment/combining/DialogEquipPartsCombineConfirm.h"

#include "equipment/combining/DialogEquipPartsCombineSelect.h"
#include "equipment/selling/DialogEquipPartsBulkSell.h"
#include "equipment/warehouse/WorkshopShow.h"
#include "net/Call.h"
#include "net/NetworkManager.h"
#include "pool/core/ViewChanges.h"
#include "pool/equipment/WarehouseQueries.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterItems.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogEquipPartsCombineConfirm::OnEnabledScreen() {
    const auto* given = argument<ArgumentDialogEquipPartsCombineConfirmParam>();
    param = given ? *given : ArgumentDialogEquipPartsCombineConfirmParam();
    // showSimple() and showBulk() only append, so entries from an earlier showing must go first.
    listEquipPartsCombineNum.clear();
    imageDark->setActive(false);
    objWindow->setActive(true);
    objBulk->setActive(isBulk());
    objEquipParam.whole->setActive(!isBulk());
    mTextCombineMessage->object().setActive(!isBulk());
    mTextTitle->setText(TextManager::instance().Get(isBulk() ? "COMBINE_PIECE_CONFIRM_BULK"
                                                             : "COMBINE_PIECE_CONFIRM"));

    std::optional<int64_t> cost = isBulk() ? showBulk() : showSimple();
    if (!cost) return close();
    mTextConsumeGoldValue->setText(TextManager::longToStringComma(*cost));
    // The lottery, to which a full warehouse leads from here, pays gold.
    poolOf<ViewChanges>().RP_GameMoney.on(shown(),
                                          [this, cost](int64_t held) { showGold(held, *cost); });

    StockDialog::OnEnabledScreen();
    mButtonYes->onClick(shown(), [this] { OnClickYesButton(); });
    mButtonFilter->onClick(shown(), [this] { toFilter(); });
}

void DialogEquipPartsCombineConfirm::OnBackKey() {
    // Back does nothing while the dark image, which is handed to playCombine, is active.
    if (!imageDark->isActive()) close();
}

std::optional<int64_t> DialogEquipPartsCombineConfirm::showSimple() {
    constexpr int kPattern = CityIconCellBase::ICONDISPLAYPATTERN_PARTSCONFIRM;
    const data::SD_Item* part = objEquipParam.show(param, kPattern);
    if (!part) return std::nullopt;
    mItemIconForPerformance->SetCountVisible(false);
    // The icon in the show carries the building that is made, not the part.
    mItemIconForPerformance->UpdateContent(std::to_string(part->piece_of), 1, kPattern);
    mTextCombineMessage->setText(TextManager::instance().GetConbineText(
        "COMBINE_PIECE_CONFIRM_MESSAGE_V",
        {TextManager::longToStringComma(part->alchemy_gold), part->name, part->piece_num}));
    listEquipPartsCombineNum.push_back({part->ID, 1});
    return part->alchemy_gold;
}

int64_t DialogEquipPartsCombineConfirm::showBulk() {
    int64_t cost = 0;
    for (const EquipPartsCombineItemCellData& row : param.ListItemCellData) {
        int32_t combines = possibleCombines(row.mID);
        // Rows with too few parts for even one combine add neither an entry nor a cost.
        if (combines < 1) continue;
        listEquipPartsCombineNum.push_back({row.mID, combines});
        // Widened before multiplying: 3 combines at 1,000,000,000 gold are 3,000,000,000, more
        // than a signed 32-bit number holds.
        cost += int64_t{combines} * poolOf<PlayerQueries>().getSDItemData(row.mID)->alchemy_gold;
    }
    listScript->DataListUpdate(listEquipPartsCombineNum);
    return cost;
}

// The number of buildings made, not of kinds: 2 of one part and 3 of another give 5.
int64_t DialogEquipPartsCombineConfirm::combineCount() const {
    int64_t count = 0;
    for (const EquipPartsCombineNum& entry : listEquipPartsCombineNum) count += entry.CombineNum;
    return count;
}

void DialogEquipPartsCombineConfirm::showGold(int64_t held, int64_t cost) {
    mTextHaveGoldValue->setText(TextManager::longToStringComma(held));
    mTextHaveGoldValue->setColor(held < cost ? Color{1, 0, 0} : Color{1, 1, 1});
    // A bulk combine with nothing to make costs 0, which any player can pay, so the count has to
    // be checked as well.
    mButtonYes->setInteractable(held >= cost && combineCount() > 0);
}

void DialogEquipPartsCombineConfirm::toFilter() {
    close();
    openOnce(ScreenName::DialogEquipPartsBulkSell,
             ArgumentDialogEquipPartsBulkParam{EquipPartsBulkType::Combine});
}

Routine<> DialogEquipPartsCombineConfirm::combine() {
    // perform() hides the window, so a tap that arrives during the show starts nothing.
    if (InputLock::isHeld() || !objWindow->isActive()) co_return;
    const auto& pool = poolOf<WarehouseQueries>();
    // Each combine takes one place in the warehouse: with 98 of 100 filled, 2 combines fit and 3
    // do not.
    if (pool.getSoukoEquipCount() + combineCount() <= pool.getSoukoEquipItemMaxCount()) {
        co_await SendCombineParts();
    } else if (co_await ask("DIALOG_COMBINEEQUIP_FULLCAPACITY_ERROR")) {
        openOnce(ScreenName::EquipOmikuji);
        // Nothing is sent on this path. Once the lottery is closed the parts list is refreshed,
        // and another tap on Yes checks the room anew.
        co_await closed(ScreenName::EquipOmikuji);
        // It has given parts, too.
        auto* select = ScreenManager::Instance().GetScreen<DialogEquipPartsCombineSelect>(
            ScreenName::DialogEquipPartsCombineSelect);
        if (select) select->UpdateEquipPartsList();
    }
}

Routine<> DialogEquipPartsCombineConfirm::SendCombineParts() {
    std::vector<int32_t> parts;  // one for each combine
    // Repeats the id as often as it is combined: 2 of id 7 and 1 of id 9 are sent as 7, 7, 9.
    for (auto [id, combines] : listEquipPartsCombineNum) parts.insert(parts.end(), combines, id);
    if (co_await call(NetworkManager::callCombineParts, parts)) {
        co_await perform();
    } else {
        close();
    }
}

Routine<> DialogEquipPartsCombineConfirm::perform() {
    constexpr int kFirstOfSingle = 15, kLastOfSingle = 23;  // the layers around its icon
    constexpr float kBulkLower = 150;
    objWindow->setActive(false);
    Object& show = aePlayerPerformance->object();
    // Both ends are included. A layer that the animation lacks is skipped, and a bulk show turns
    // the others off, as it has no single icon to surround.
    for (int layer = kFirstOfSingle; layer <= kLastOfSingle; ++layer) {
        if (Object* found = show.findByName("Layer_" + std::to_string(layer)))
            found->setActive(!isBulk());
    }
    show.layout.position = {0, isBulk() ? -kBulkLower : 0};
    // The result opens only when the show is over. This dialog is not closed here, because the
    // bulk result reads its list of combines.
    co_await playCombine(*imageDark, *aePlayerPerformance);
    openOnce(ScreenName::DialogEquipPartsCombineComplete, param);
}

}  // namespace game
