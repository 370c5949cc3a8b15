/*
 * Turns the stages of an area into list cells and shows each as a row with its countdown, boss
 * buttons and signs. UpdateList() builds the cells, with statusOf() choosing the status of each,
 * and a row's UpdateContent() keeps a copy of its cell for later taps. A tap on the stage goes
 * through the list to the screen, while a tap for the boss goes to BattleMenu and is dropped if
 * there is none on the field.
 */
#include "battle_view/maps/StageSelectList.h"

#include "battle/BattleManager.h"
#include "battle/OnField.h"
#include "battle_view/maps/ScreenBattleStageSelect.h"
#include "battle_view/menu/BattleMenu.h"
#include "shell/text/TextManager.h"

namespace game {

namespace {

using enum StageSelectPartsCellData::STAGE_STATUS;

StageSelectPartsCellData::STAGE_STATUS statusOf(const StageQueries::StageData& stage) {
    // One that the server hasn't told of has no wins to wait for, but no boss either.
    if (!poolOf<StageQueries>().getStageData(stage.sdMapData->ID)) return NOT_OPEN;
    // The order decides where several flags hold: a destroyed boss comes before a waiting one, and
    // a countdown of 0 before a cleared stage. A cleared stage with 3 wins to go is STAGE_CLEAR,
    // and with 0 it is BOSS_OPEN.
    if (stage.isDestroy) return BOSS_DESTROY;
    if (stage.countDown == 0) return BOSS_OPEN;
    if (stage.isClear) return STAGE_CLEAR;
    return stage.isOpen ? STAGE_OPEN : NOT_OPEN;
}

void challenge(const StageSelectPartsCellData& stage, bool isShortcut) {
    if (auto* menu = onField<BattleMenu>())
        menu->BossBattleButtonEvent(stage.SDMap().ID, isShortcut);
}

}  // namespace

std::string stageNumberOf(const data::SD_Map& row) {
    return TextManager::instance().GetConbineText("STAGE_NUMBER_V", {row.area_id, row.stage_id});
}

void StageSelectPartsCell::onStart() {
    // Bound once and for all stages that this row will show: the handlers read mStageData at the
    // time of the tap.
    mButtonSelectStage->onClick(life(), [this] { OnClickedSelectStageButton(); });
    mButtonBossChallenge->onClick(life(), [this] { OnClickedBossChallengeButton(); });
    mButtonBulkBossChallenge->onClick(life(), [this] { OnBulkBossChallengeButton(); });
}

void StageSelectPartsCell::OnClickedSelectStageButton() const {
    // mListScript is null until the first UpdateContent(), so a row has to be filled before it can
    // be tapped.
    mStageData.mListScript->OnClickedStageSelectButton(&mStageData.SDMap());
}

void StageSelectPartsCell::OnClickedBossChallengeButton() const {
    StageSelectList::OnClickedBossChallnegeButton(mStageData);
}

void StageSelectPartsCell::OnBulkBossChallengeButton() const {
    StageSelectList::OnClickedBulkBossChallengeButton(mStageData);
}

void StageSelectPartsCell::UpdateContent(const StageSelectPartsCellData& stage) {
    const auto& pool = poolOf<StageQueries>();
    const data::SD_Map& row = stage.SDMap();
    mTextStageNumber->setText(stageNumberOf(row));
    mTextStageTitle->setText(row.title);
    mTextTotalPowerValue->setText(
        TextManager::longToStringComma(pool.getEnemyUnitTotalPower(row.ID)));
    auto trend = static_cast<size_t>(pool.getEnemyUnitResidentsTrend(row.ID));
    // Trends count from 1 and pictures from 0: trend 2 shows mTrendBackgroundObjects[1] alone, and
    // trend 0 hides the background and every picture.
    mTrendBackgroundObject->setActive(trend != 0);
    for (size_t i = 0; i < mTrendBackgroundObjects.size(); ++i) {
        mTrendBackgroundObjects[i]->setActive(trend == i + 1);
    }
    mNextObject->setActive(stage.mIsNext);
    // Has to be stored first, for UpdateButtonState() reads the member and not the argument.
    mStageData = stage;
    UpdateButtonState();
}

void StageSelectPartsCell::UpdateButtonState() {
    auto status = mStageData.mStageStatus;
    // The countdown and the boss button take turns: the two open states without a boss show the
    // countdown, the other three the button.
    bool isCounting = status == STAGE_OPEN || status == STAGE_CLEAR;
    bool isBulk = status == BOSS_DESTROY && mStageData.mIsBulkChallenge;
    mButtonSelectStage->setInteractable(status != NOT_OPEN);
    mRockPlateObject->setActive(status == NOT_OPEN);
    mButtonBossChallenge->object().setActive(!isCounting);
    // This leans on the order of STAGE_STATUS, where only BOSS_DESTROY comes after BOSS_OPEN. On a
    // closed stage the button is seen but can't be pressed. The same goes for a destroyed boss in
    // bulk mode, where the bulk button takes the tap.
    mButtonBossChallenge->setInteractable(status >= BOSS_OPEN && !isBulk);
    mButtonBulkBossChallenge->object().setActive(isBulk);
    mButtonBulkBossChallenge->setInteractable(isBulk);
    mIsNewcomerObject->setActive(status == BOSS_OPEN);
    mIsSelectedObject->setActive(mStageData.mIsSelected);
    mBossOpenCountDownObject->setActive(isCounting);
    if (!isCounting) return;
    mTextBossOpenCountDown->setText(TextManager::instance().GetConbineText(
        "TO_BOSS_OPEN_COUNTDOWN_V", {mStageData.mCountDown}));
}

void StageSelectList::UpdateList(int32_t areaId, bool isBulkChallenge, bool isResetPosition) {
    std::vector<Data> stages;
    for (const auto& stage : poolOf<StageQueries>().getStageDataList(areaId)) {
        // The player's own stage isn't marked as next, even if a battle ahead is booked there too.
        bool isNext =
            !stage.isSelected && BattleManager::Instance().IsStageAhead(stage.sdMapData->ID);
        // The values go by the order of the struct's members, so a member that is added or moved
        // there has to be matched here. The two leading flags would change places without an
        // error.
        stages.push_back({stage.isSelected, isBulkChallenge, stage.countDown, stage, isNext,
                          statusOf(stage), this});
    }
    showPlaces(std::move(stages), isResetPosition);
}

void StageSelectList::OnClickedStageSelectButton(const data::SD_Map* row) const {
    mScreenScript->OnClickedStageSelectButton(row);
}

void StageSelectList::OnClickedBossChallnegeButton(const Data& stage) {
    challenge(stage, false);
}

void StageSelectList::OnClickedBulkBossChallengeButton(const Data& stage) {
    challenge(stage, true);
}

// Unlike the two handlers above, this passes by BattleMenu and its dialogs and books the fight
// with BattleManager directly.
void StageSelectList::NextBossBattleReserve(const Data& stage) {
    int32_t id = stage.SDMap().ID;  // the first request fills the list anew
    BattleManager& battle = BattleManager::Instance();
    battle.SetRequestID(Stage_Id, id);
    battle.SetRequestID(Is_Boss, 1);
    battle.SetBattleTypeStack(BattleManager::Boss);
}

}  // namespace game
