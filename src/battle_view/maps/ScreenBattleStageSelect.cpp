/*
 * Runs the map of one area, which shows its stages both as a list and as icons. Opening the screen
 * starts sendGetStageList(), which hides the stages until the reply is in and then lets
 * InitializedSceneObjects() bind the buttons and subscriptions. From then on a new stage, a new
 * request or a changed countdown leads to OnChangedStageId(), which refills the list first and
 * then draws the map from the list's cells.
 */
#include "battle_view/maps/ScreenBattleStageSelect.h"

#include "battle/BattleManager.h"
#include "battle_view/maps/DialogChangeStageConfirm.h"
#include "net/Call.h"
#include "pool/battles/StageQueries.h"
#include "pool/core/Values.h"
#include "pool/core/ViewChanges.h"
#include "pool/player/PlayerQueries.h"
#include "records/replies/BattleRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {

namespace {

// That of the live, which goes on beneath.
int music() {
    BattleStackData type = BattleManager::Instance().GetCurrentType();
    if (type == BattleStackData::Boss) return static_cast<int>(SOUND_BGM_NUM::BATTLE_BOSS);
    if (type == BattleStackData::PvP) return static_cast<int>(SOUND_BGM_NUM::BATTLE_PVP);
    // Battles other than Boss and PvP take their track from the area: area 3 plays number 4. The
    // sum is made in 64 bits, so that the largest id can't overflow before saturated() narrows it.
    return saturated(int64_t{poolOf<StageQueries>().getCurrentAreaId()} + 1);
}

}  // namespace

void ScreenBattleStageSelect::OnEnabledScreen() {
    const auto* area = argument<int32_t>();
    // Without an argument the id is 0. If the pool has no such area, InitializedSceneObjects()
    // leads back to the quest screen.
    mAreaId = area ? *area : 0;
    MySoundManagerScript::Instance().PlayBGM(music());
    MapScreen::OnEnabledScreen();
    start(shown(), sendGetStageList());
}

void ScreenBattleStageSelect::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::Quest);
}

Routine<> ScreenBattleStageSelect::sendGetStageList() {
    // These placeholders stand until the reply is in, and bulk mode starts switched off at each
    // opening.
    mTextCurrentAreaNum->setText("-");
    mTextCurrentAreaName->setText("-");
    mLiveChuObject->setActive(false);
    setBulkMode(false);
    showStages(false);
    // The routine rests here with the stages hidden. Nothing is bound or filled unless the call
    // succeeds.
    if (co_await call(NetworkManager::callGetStageList)) {
        showStages(true);
        InitializedSceneObjects();
    } else if (!SceneManager::Instance().CheckLoading()) {  // else she is on her way to the title
        OnBackKey();
    }
}

void ScreenBattleStageSelect::showStages(bool areKnown) {
    mMap->object().setActive(areKnown);
    mStageSelectList->object().setActive(areKnown);
}

void ScreenBattleStageSelect::InitializedSceneObjects() {
    const auto& stages = poolOf<StageQueries>();
    const data::info_area_list* area = stages.getAreaData(mAreaId);
    // Leaves before anything is bound, so an unknown area gets no subscriptions.
    if (!area) return OnBackKey();
    mTextCurrentAreaNum->setText(area->name);
    mTextCurrentAreaName->setText(area->countly);

    mButtonAreaSelect->onClick(
        shown(), [] { ScreenManager::Instance().ChangeScreen(ScreenName::BattleAreaSelect); });
    mButtonChangeBulkChallengeRights->onClick(
        shown(), [this] { OnClickedChangeBulkChallengeRightsButton(); });
    mButtonBack->onClick(shown(), [this] { OnBackKey(); });
    // Has to come before the subscriptions: with no remembered pair the first OnChangedStageId()
    // counts as a change, and the list starts from its reset position.
    mShownStages.reset();
    // Its first value fills list and map.
    poolOf<ViewChanges>().RP_StageId.on(shown(), [this](int32_t) { OnChangedStageId(); });
    // A request may alter the next stage while the present one stays the same, so RP_StageId alone
    // wouldn't tell of it.
    receive<RequestedStageIdChangeEvent>(shown(), [this](const auto&) { OnChangedStageId(); });
    // Each win brings a boss nearer.
    follow(
        shown(), [this, &stages] { return stages.getStageDataList(mAreaId); },
        [this](const auto&) { OnChangedStageId(); });

    const data::SD_Area* row = stages.getSDAreaData(mAreaId);
    mMap->showPicture(row ? row->map_asset_id : "");
}

// Each live asks for the next one, mostly at the same stage: the list then stays under her finger.
void ScreenBattleStageSelect::OnChangedStageId() {
    const std::pair stages{poolOf<PlayerQueries>().GetEstimateStageID(),
                           BattleManager::Instance().RequestedStageId()};
    // Present and requested stage are compared as a pair: from {12, 12} to {12, 13} is a change
    // and resets the list's position, while a second {12, 13} isn't. An emptied mShownStages
    // differs from every pair.
    const bool isElsewhere = std::exchange(mShownStages, stages) != stages;
    mLiveChuObject->setActive(poolOf<StageQueries>().getCurrentAreaId() == mAreaId);
    mStageSelectList->UpdateList(mAreaId, mToggleButtonChangeBulkChallengeRights->isOn(),
                                 isElsewhere);
    SetMapObjects();
}

void ScreenBattleStageSelect::SetMapObjects() {
    using Stage = StageSelectPartsCellData;
    // Without this each refill would add its icons to those of the last one.
    mMap->clear();
    for (const Stage& stage : mStageSelectList->GetCellData()) {
        // This refers to the row behind sdMapData and not to a part of the cell, so the address
        // given to the icon doesn't point into the list's own cells.
        const data::SD_Map& row = stage.SDMap();
        mMap->addIcon({
            .name = formatText("{0:D2}", {row.stage_id}),
            .assetID = row.stage_icon_asset_id,
            .isGray = stage.mStageStatus == Stage::NOT_OPEN,
            .pos = placeOf(row),
            .sdmap = &row,
            .isNext = stage.mIsNext,
            .onClickedStageIconButton =
                [this](auto* tapped) { OnClickedStageSelectButton(tapped); },
            .isBossWaiting = stage.mStageStatus == Stage::BOSS_OPEN,
        });
    }
    // While another area is being looked at no cell is selected, and the map gets no marker.
    if (const Stage* here = mStageSelectList->selected()) {
        mMap->addMarker(placeOf(here->SDMap()), ScreenName::BattleStageSelect);
    }
}

void ScreenBattleStageSelect::OnClickedStageSelectButton(const data::SD_Map* stageData) {
    if (!stageData) return;
    // The stage she is already on needs no question, so the tap just closes the map.
    if (stageData->ID == poolOf<PlayerQueries>().GetEstimateStageID()) return OnBackKey();
    // The answer may come late. Without the check of isActive() it would change to the quest
    // screen even after she has left this one.
    auto onRequested = whileThere(this, [this] {
        if (isActive()) OnRequestedNextStage();
    });
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogChangeStageConfirm,
        ArgumentDialogChangeStageConfirmParam{stageData, onRequested});
}

void ScreenBattleStageSelect::OnRequestedNextStage() {
    OnChangedStageId();
    OnBackKey();
}

void ScreenBattleStageSelect::OnClickedChangeBulkChallengeRightsButton() {
    const auto& pool = poolOf<StageQueries>();
    // There are three outcomes: the mode is flipped if it is available, else a dialog names the
    // VIP level that it takes, and if there is no such level the tap does nothing.
    if (pool.isAvailableBulkChallenge()) {
        bool isOn = !mToggleButtonChangeBulkChallengeRights->isOn();
        setBulkMode(isOn);
        // Only the list is filled again, since the icons don't depend on bulk mode, and it keeps
        // its position.
        mStageSelectList->UpdateList(mAreaId, isOn, false);
    } else if (auto level = pool.getVipLevelForAvailableBulkChallenge()) {
        start(shown(), ask("DIALOG_UNAVAILABLE_BULK_CHALLENGE", {*level}));
    }
}

// Toggle and label colour have to agree, so both are set here: white for on, black for off.
void ScreenBattleStageSelect::setBulkMode(bool isOn) {
    mToggleButtonChangeBulkChallengeRights->setOn(isOn);
    mButtonChangeBulkChallengeRights->label()->setColor(isOn ? Color{1, 1, 1, 1}
                                                             : Color{0, 0, 0, 1});
}

}  // namespace game
