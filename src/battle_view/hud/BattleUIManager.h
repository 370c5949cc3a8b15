#pragma once

#include <array>
#include <span>
#include <string>
#include <vector>

#include "battle_view/field/BattleBG.h"
#include "battle_view/hud/CommonBattleUI.h"

namespace game {

class BattleMenu;

// The display over the live, as the loop and its phases talk to it. It keeps the scores of a turn
// and hands everything else on.
class BattleUIManager : public Component {
public:
    using AfterEffectName = AESetting::AfterEffectName;
    using UnitElementType = CommonEnum::UnitElementType;

    int32_t Id = 0;

    BattleBG& BackGround();
    void SetBackGround(BattleBG& scenery);
    game::BattleMenu* BattleMenu() const;  // null while there is none

    void DiplayOpen();
    void RunInitAwaken();
    void ChangeBattleScreenUI(BattleStackData type);
    // The record has a bar and a capacity for each team.
    void Initialize(const data::result_process& process, const data::result_stage& stage);
    void Reset();
    void SetUserInformation(const std::array<std::string, BattleCommon::MAX_PLAYER>& names,
                            const std::array<int32_t, BattleCommon::MAX_PLAYER>& ranks);
    void ApplyEquip(int team, BattleStackData type, std::span<const int32_t> itemIds) {
        commonBattleUi->ApplyEquip(team, type, itemIds);
    }
    void CityAction(int team) { commonBattleUi->InCityAction(team); }

    // --- captions, menu and scenery ---
    void ChangeCommonText(BattleStackData type) { commonBattleUi->ChangeText(type); }
    void ChangeNextText(BattleStackData type, int32_t stageId) {
        commonBattleUi->ChangeNextStage(type, stageId);
    }
    void ResetNextText() { commonBattleUi->RestNextStageText(); }
    void UpdateNextBattleTimeText(int32_t left) { commonBattleUi->SetNextBattleTimeText(left); }
    void ResetText() { commonBattleUi->ResetText(); }
    void ChangeModeButtonInteractive(BattleStackData type);
    void ChangeIsButtonActive();
    void ChangeBGAlpha(int alpha);
    Routine<> ChangeBattleBackGround(int32_t graId);
    Routine<> ChangeTutorialBattleBackGround(int32_t stageId, int32_t graId);

    // --- turn, scores and GDP ---
    void ChangeTurn(int32_t turn);
    void TurnStartReset(int team) { commonBattleUi->TurnStartReset(team); }
    void ResetTotalCount(int team);  // and the sums of both
    void ResetValue() { currentTotalValue = {}; }
    Routine<> ChangeBaseElementPoint(int team, Elements scores);  // one element a frame
    const Elements& GetBaseElementPoint(int team) const { return currentTotalCount.at(team); }
    const Elements& GetCurrentTotalValue() const { return currentTotalValue; }
    void ChangeSliderMove(int team, int32_t gdp) { commonBattleUi->PlaySliderAnimation(team, gdp); }
    void ChangeSliderMoveForDamage(int team, int32_t change) {
        commonBattleUi->PlaySliderMoveAnimation(team, change);
    }
    void ChangeMAXGDP(int team, int32_t gdp) { commonBattleUi->ChangeMaxGDP(team, gdp); }
    int32_t GetCurrentHp(int team) const;  // -1 for no team
    int32_t GetDamage(int team) const { return commonBattleUi->GetDamage(team); }
    void CountUpAnimation(Label& number, int32_t target, float time);

    // --- passive skills and changes of element ---
    void SetPassiveName(int team, int position, const std::string& name) {
        commonBattleUi->SetPassiveName(team, position, name);
    }
    void PassivePlayAnimation(int team, int position) {
        commonBattleUi->SetPlayPassiveAnimation(team, position);
    }
    void AttributeAnimationPlay(UnitElementType oldType, UnitElementType newType);
    bool GetIsPlayAttributeAnimation() const { return commonBattleUi->IsPlayAttributeAnimation(); }

    // --- after-effects; without a name, the one that was started last ---
    // Only starts it. The callback runs when it completes or is stopped.
    Routine<> Play(AESetting setting, std::function<void()> callback = {}) {
        return commonBattleUi->PlayAfterEffect(setting, std::move(callback));
    }
    Routine<> playToEnd(AESetting setting);
    void Play() { commonBattleUi->Play(); }
    void Pause() { commonBattleUi->Pause(); }
    void Stop() { commonBattleUi->Stop(); }
    void Stop(AfterEffectName name) { commonBattleUi->Stop(name); }
    void Finish(AfterEffectName name) { commonBattleUi->Finish(name); }
    void AEReset(AfterEffectName name) { Finish(name); }
    void AllStop() { commonBattleUi->AllStop(); }
    Routine<> IsPlaying() { return commonBattleUi->IsPlaying(); }
    float FeatchEffectPlayTime() const { return commonBattleUi->FeatchEffectPlayTime(); }
    AEPlayer& GetAfterEffectObj(AfterEffectName name) const {
        return commonBattleUi->GetAfterEffectObj(name);
    }
    AEPlayer* GetCurrentAE() const { return commonBattleUi->GetCurrentAE(); }
    bool isCurtainClosed() const { return commonBattleUi->isCurtainClosed(); }

private:
    int32_t prevTurn = -1;
    Ref<BattleBG> backGround;
    std::array<Elements, BattleCommon::MAX_PLAYER> currentTotalCount{};
    Elements currentTotalValue{};

    CommonBattleUI* commonBattleUi;
    std::vector<Object*> battleScreenObjects;  // the first for most lives, the last for raids
    WIDGETS(commonBattleUi, battleScreenObjects)
};

}  // namespace game
