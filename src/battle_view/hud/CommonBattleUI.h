#pragma once

#include <array>
#include <functional>
#include <span>
#include <string>

#include "battle/BattleType.h"
#include "battle/replay/BattleCommon.h"
#include "battle_view/hud/AESetting.h"
#include "battle_view/hud/AttributeEffect.h"
#include "battle_view/hud/BattleUserUI.h"
#include "battle_view/hud/PassiveEffect.h"

namespace game {

// What every live shows: both teams' panels, the turn, the caption and the after-effects.
class CommonBattleUI : public Component {
public:
    using AfterEffectName = AESetting::AfterEffectName;
    using UnitElementType = CommonEnum::UnitElementType;

    Color orange{0, 0, 0, 0};  // of the caption that names the next live

    void BattleStartInitialize(const data::result_stage* stage);
    void Reset() { currentTurnText->setText("1"); }
    void SetCurrentTurnText(int32_t turn);
    void SetNextBattleTimeText(int32_t left);
    void ResetText() { nextBattleUntilTimeText->setText(""); }

    // --- the caption: this live's name, by turns with that of a reserved one ---
    void ChangeText(BattleStackData type);
    void ChangeNextStage(BattleStackData type, int32_t nextStageId);
    void RestNextStageText();
    void DoTextAnimation();  // it waits for a next live to be named

    // --- the teams ---
    BattleUserUI* GetBattleUserUI(int id) const;  // null for no team
    int32_t GetCurrentGDP(int id) const { return panel(id).GetCurrentGDP(); }
    int32_t GetDamage(int id) const { return panel(id).DamagePoint(); }
    void TurnStartReset(int id) { panel(id).TurnStartReset(); }
    void ChangeMaxGDP(int id, int32_t limitOverGDP) { panel(id).ChangeMAXGDP(limitOverGDP); }
    void PlaySliderAnimation(int id, int32_t gdp) { panel(id).PlaySliderAnimation(gdp); }
    void PlaySliderMoveAnimation(int id, int32_t by) { panel(id).PlaySliderMoveAnimation(by); }
    void SetUserInformation(int id, const std::string& name, int32_t rank) {
        panel(id).SetUserNameAndRank(name, rank);
    }
    void InCityAction(int id) { panel(id).EquipAction(); }
    // The player shows the buildings of her team for that kind of live, the opponent these items.
    void ApplyEquip(int id, BattleStackData type, std::span<const int32_t> itemIds);

    // --- passive skills and changes of element ---
    void PassiveEffectInit();
    void SetPassiveName(int team, int position, const std::string& name);
    void SetPlayPassiveAnimation(int team, int position);
    void SetAttributeData(UnitElementType oldType, UnitElementType newType);
    void PlayAttributeAnimation() { attributeEffect->AnimationPlay(); }
    bool IsPlayAttributeAnimation() const { return attributeEffect->IsPlaying(); }

    // --- after-effects; without a name, the one that was started last, if any ---
    Routine<> PlayAfterEffect(AESetting setting, std::function<void()> callback = {});
    void Play();  // goes on, without the callback that it had
    void Pause();
    void Stop();
    void Stop(AfterEffectName name) { GetAfterEffectObj(name).Stop(); }
    void Finish(AfterEffectName name) { GetAfterEffectObj(name).Finish(); }
    void AllStop();
    bool CheckPlay() const { return currentPlayEffect && currentPlayEffect->CheckPlay(); }
    Routine<> IsPlaying();
    float FeatchEffectPlayTime() const;  // 1 where there is nothing to wait for
    AEPlayer& GetAfterEffectObj(AfterEffectName name) const { return *battleAfterEffects.at(name); }
    AEPlayer* GetCurrentAE() const { return currentPlayEffect.get(); }
    bool isCurtainClosed() const;  // between two lives, for as long as the next one can't begin

    void onEnable() override;
    void onLateUpdate(const Tick&) override;

private:
    BattleUserUI& panel(int id) const { return *battleUserUIs.at(id); }
    void setNextCaption(std::string caption);
    void showCaption(size_t which, Color color);
    void bounce(Label& number);

    Ref<AEPlayer> currentPlayEffect;
    std::array<std::string, 2> battleScreenTexts;  // this live, the next
    RunningTween txtAnimSeq;
    bool mWasEnabled = false;

    std::array<AEPlayer*, AESetting::kCount> battleAfterEffects;
    std::array<Object*, BattleCommon::MAX_PLAYER> spawnRectTransform;  // of the energy balls
    std::array<BattleUserUI*, BattleCommon::MAX_PLAYER> battleUserUIs;
    Image* turnBackGround;
    Label *currentTurnText, *stageMaxTurnText, *nextBattleUntilTimeText, *commonText;
    std::array<PassiveEffect*, BattleCommon::MAX_PLAYER> passiveEffects;
    AttributeEffect* attributeEffect;
    Object* mPelmet;  // fills the room above the display in a tall window
    WIDGETS(battleAfterEffects, spawnRectTransform, battleUserUIs, turnBackGround, currentTurnText,
            stageMaxTurnText, nextBattleUntilTimeText, commonText, passiveEffects, attributeEffect,
            mPelmet)
};

}  // namespace game
