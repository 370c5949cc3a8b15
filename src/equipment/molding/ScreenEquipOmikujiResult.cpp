/*
 * Shows what a melting gave: the items, the coins and an animation with a sound that fit the
 * result's kind. OnEnabledScreen empties everything and starts present, which fills it from the
 * pool over a few frames and sets isReady at its end. There are two ways out: backToLottery
 * returns to the choice, and closeAll leaves that screen as well.
 */
#include "equipment/molding/ScreenEquipOmikujiResult.h"

#include "equipment/molding/MoldingEvents.h"
#include "equipment/warehouse/WorkshopShow.h"
#include "pool/equipment/MoldingQueries.h"
#include "records/replies/RewardRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

void OmikujiGetItemList::DataListUpdate(const std::vector<data::anyreward>& rewards) {
    std::vector<StockCellData> rows;
    for (const data::anyreward& reward : rewards) rows.push_back({reward.item_id, reward.num});
    show(std::move(rows));
}

void ScreenEquipOmikujiResult::OnEnabledScreen() {
    // Holds off the back key until present has run through.
    isReady = false;
    emptyList();
    textGetCoin->setText("");
    // Hides all five animations, so that none is left over from an earlier showing.
    for (AEPlayer* player : aePlayerResult) player->object().setActive(false);
    start(shown(), present());
}

void ScreenEquipOmikujiResult::OnBackKey() {
    if (isReady) closeAll();
}

Routine<> ScreenEquipOmikujiResult::present() {
    const auto& pool = poolOf<MoldingQueries>();
    co_await frames(1);
    TutorialCityManager::Instance().TutorialClaftResultReady();
    co_await frames(1);
    btn_Close->onClick(shown(), [this] { closeAll(); });
    btn_Oncemore->onClick(shown(), [this] { backToLottery(); });
    listScript->DataListUpdate(pool.getEquipOmikujiGetEquipList());
    textGetCoin->setText(TextManager::longToStringComma(pool.getEquipOmikujiGetCoin()));
    showKind(pool.getEquipOmikujiResultType());
    co_await frames(1);
    TutorialCityManager::Instance().TutorialClaftResultStart();
    isReady = true;
}

void ScreenEquipOmikujiResult::showKind(int32_t kind) {
    if (!isKind(kind)) return;
    // Kind 1 plays CRAFTRESULT1 and kind 3 the sound two after it, so these sounds must be
    // numbered without gaps.
    MySoundManagerScript::Instance().PlaySE(static_cast<int>(SOUND_SE_NUM::CRAFTRESULT1) + kind -
                                            1);
    // The array starts with the best, so kind 5 takes index 0 and kind 1 index 4.
    playFromStart(*aePlayerResult[static_cast<size_t>(kKinds - kind)]);
}

void ScreenEquipOmikujiResult::emptyList() {
    listScript->DataListUpdate({});
    listScript->SetNothingBG(false);
}

void ScreenEquipOmikujiResult::backToLottery() {
    emptyList();
    // This event makes the lottery read its list again, now without what was melted.
    publish(ScreenEquipOmikujiResultCloseEvent());
    ScreenManager::Instance().RemoveScreen(ScreenName::EquipOmikujiResult);
}

void ScreenEquipOmikujiResult::closeAll() {
    // The callback may come when this screen is gone, so it holds a Ref and tests it; the lottery
    // is closed in either case.
    TutorialCityManager::Instance().TutorialCheckResult_ClaftClose([self = Ref(this)] {
        if (self) self->backToLottery();
        ScreenManager::Instance().CloseScreen(ScreenName::EquipOmikuji);
    });
}

}  // namespace game
