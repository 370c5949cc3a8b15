/*
 * Drives the display of a live by passing requests to the common display, the menu and the
 * scenery. Initialize fills the panels of both teams from the record; after that
 * ChangeBaseElementPoint builds up the element totals over several frames, and the resets clear
 * them. The menu is looked up on each call, while the scenery is kept once found.
 */
#include "battle_view/hud/BattleUIManager.h"

#include "battle/OnField.h"
#include "battle_view/menu/BattleMenu.h"
#include "pool/core/Values.h"
#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"

namespace game {

BattleBG& BattleUIManager::BackGround() {
    // A scenery given to SetBackGround takes precedence, since the field is searched only while
    // none is held.
    if (!backGround) backGround = &field<BattleBG>();
    return *backGround;
}

void BattleUIManager::SetBackGround(BattleBG& scenery) {
    backGround = &scenery;
}

BattleMenu* BattleUIManager::BattleMenu() const {
    return onField<game::BattleMenu>();
}

void BattleUIManager::DiplayOpen() {
    for (size_t i = 0; i < object().childCount(); ++i) object().child(i).setActive(true);
    for (Canvas* canvas : object().findAll<Canvas>(true)) {
        // A canvas with a camera of its own keeps it; the reference resolution is set on all of
        // them.
        if (!canvas->camera) canvas->camera = CameraManager::Instance().battleCamera;
        canvas->reference = ResolutionManager::Instance().GetScalerResolution();
        canvas->fit();
    }
}

void BattleUIManager::RunInitAwaken() {
    currentTotalCount = {};
    // Everything goes off first, so just the first group shows, whatever was on before. The list
    // must not be empty.
    for (Object* group : battleScreenObjects) group->setActive(false);
    battleScreenObjects.front()->setActive(true);
}

void BattleUIManager::ChangeBattleScreenUI(BattleStackData type) {
    Object *wanted = battleScreenObjects.front(), *other = battleScreenObjects.back();
    if (type == BattleStackData::Raid) std::swap(wanted, other);
    if (wanted->isActiveSelf()) return;
    // Off comes before on: with a single group in the list both pointers are the same object, and
    // this order still leaves it shown.
    other->setActive(false);
    wanted->setActive(true);
}

void BattleUIManager::Initialize(const data::result_process& process,
                                 const data::result_stage& stage) {
    commonBattleUi->BattleStartInitialize(&stage);
    for (int team = 0; team < BattleCommon::MAX_PLAYER; ++team) {
        commonBattleUi->GetBattleUserUI(team)->Init(process.gdp_bar.at(team),
                                                    process.visitor_capacity.at(team));
    }
    // Makes the next ChangeTurn write its caption even if the last live ended on the same number.
    prevTurn = -1;
}

void BattleUIManager::Reset() {
    for (int team = 0; team < BattleCommon::MAX_PLAYER; ++team) {
        commonBattleUi->GetBattleUserUI(team)->Reset();
        ResetTotalCount(team);
    }
    commonBattleUi->Reset();
}

void BattleUIManager::SetUserInformation(
    const std::array<std::string, BattleCommon::MAX_PLAYER>& names,
    const std::array<int32_t, BattleCommon::MAX_PLAYER>& ranks) {
    for (int team = 0; team < BattleCommon::MAX_PLAYER; ++team) {
        commonBattleUi->SetUserInformation(team, names[team], ranks[team]);
    }
}

// --- menu and scenery ---

void BattleUIManager::ChangeModeButtonInteractive(BattleStackData type) {
    // Without a menu the request is dropped, not kept for one that comes later. The two methods
    // below do the same.
    if (auto* menu = BattleMenu()) menu->ChangeButtonInteractive(type);
}

void BattleUIManager::ChangeIsButtonActive() {
    if (auto* menu = BattleMenu()) menu->PushPossibleSkipButton();
}

void BattleUIManager::ChangeBGAlpha(int alpha) {
    if (auto* menu = BattleMenu()) menu->ChangeAlphaBG(alpha);
}

Routine<> BattleUIManager::ChangeBattleBackGround(int32_t graId) {
    return stepEach(BackGround().ChangeBattleBackGroundSprite(graId));
}

Routine<> BattleUIManager::ChangeTutorialBattleBackGround(int32_t stageId, int32_t graId) {
    return stepEach(BackGround().ChangeTutorialBattleBG(stageId, graId));
}

// --- turn, scores and GDP ---

void BattleUIManager::ChangeTurn(int32_t turn) {
    // Stores the turn and compares it with the one before in one step, so a repeated number leaves
    // the caption alone.
    if (std::exchange(prevTurn, turn) != turn) commonBattleUi->SetCurrentTurnText(turn);
}

void BattleUIManager::ResetTotalCount(int team) {
    currentTotalCount.at(team) = {};
    ResetValue();
}

// The scores are taken by value because the routine goes on over several frames. Until it ends,
// readers see totals with only some elements added, and a reset in between does not stop the rest
// from being added.
Routine<> BattleUIManager::ChangeBaseElementPoint(int team, Elements scores) {
    for (size_t i = 0; i < scores.size(); ++i) {
        for (Elements* total : {&currentTotalCount.at(team), &currentTotalValue}) {
            (*total)[i] = saturated(int64_t{(*total)[i]} + scores[i]);
        }
        co_await frames(1);
    }
}

int32_t BattleUIManager::GetCurrentHp(int team) const {
    return commonBattleUi->GetBattleUserUI(team) ? commonBattleUi->GetCurrentGDP(team) : -1;
}

void BattleUIManager::CountUpAnimation(Label& number, int32_t target, float time) {
    // The count writes to the label by reference, so it is played on the label's own life and not
    // on this component's.
    play(number.life(), countTo(number, target, time));
}

// --- animations ---

void BattleUIManager::AttributeAnimationPlay(UnitElementType oldType, UnitElementType newType) {
    commonBattleUi->SetAttributeData(oldType, newType);
    commonBattleUi->PlayAttributeAnimation();
}

Routine<> BattleUIManager::playToEnd(AESetting setting) {
    Ref<AEPlayer> player = &GetAfterEffectObj(setting.EffectNum);
    co_await Play(setting);
    // The player can go away during the wait, so the Ref is tested first and a lost player ends
    // the wait too.
    co_await until([&] { return !player || !player->CheckPlay(); });
}

}  // namespace game
