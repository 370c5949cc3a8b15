#pragma once

#include <algorithm>
#include <span>
#include <string>
#include <vector>

#include "battle/BattleType.h"
#include "common/icons/EquipBuildingCell.h"
#include "engine/anim/Tween.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"

namespace game {

// From the whole number that a label shows now, or from 0, to another.
Tween countTo(Label& number, int32_t target, double time);

// Fills the picture on its object by a value from 0 to a maximum.
class GdpBar : public Component {
public:
    double value() const { return mValue; }
    double maximum() const { return mMaximum; }
    double share() const { return mMaximum > 0 ? mValue / mMaximum : 0; }
    void setValue(double value);
    void set(double value, double maximum);

private:
    double mValue = 1, mMaximum = 1;
};

// One team's panel: its name, its GDP and its buildings.
class BattleUserUI : public Component {
public:
    void Init(int32_t currentGDP, int32_t maxGDP);
    void Reset();
    void ChangeMAXGDP(int32_t limitOverGDP);
    int32_t GetCurrentGDP() const { return resultGDP; }  // where the latest move goes
    int32_t DamagePoint() const { return m_damagePoint; }
    void TurnStartReset() { m_damagePoint = 0; }
    bool IsMaxHP() const { return m_gdpSlider->value() == m_gdpSlider->maximum(); }
    double share() const { return m_gdpSlider->share(); }
    void showLead(bool leads);  // the fuller bar wears the crown

    void PlaySliderMoveAnimation(int32_t change) { ChangeSliderMoveForValue(change); }
    void PlaySliderAnimation(int32_t gdp) { ChangeSliderMove(gdp); }
    void SetUserNameAndRank(const std::string& name, int32_t rank) {
        SetUserInformation(name, rank);
    }
    void SetEquipScreen(int formation) { SetEquipFormationData(formation); }

    virtual void ChangeSliderMoveForValue(int32_t damagePoint);
    virtual void ChangeSliderMove(int32_t resultValue);
    virtual void SetUserInformation(const std::string& name, int32_t rank);
    virtual void SetEquipFormationData(int formation);  // the buildings of its centre
    // Those of a VS live come slot by slot; a stage names its landmark first.
    void SetEnemyEquip(std::span<const int32_t> itemData, BattleStackData type);
    void EquipAction();  // shakes the landmark

    // The front bar jumps, the back one glides after it, and then the number counts.
    void DamageSliderAnimation(GdpBar& self, GdpBar& selfBack, int32_t resultScore, int32_t damage,
                               float duration);
    void NoiseGaugeAnimation();
    Routine<> ResetDamageText();

protected:
    BattleUserUI() = default;

private:
    void flash(Color color);
    void showMove(int32_t result, int32_t change, bool jumps);
    void endMoves();

    int32_t resultGDP = 0, m_damagePoint = 0;
    bool mLeads = false;
    Bag mMoves;  // of this live's numbers
    RunningTween citySeq, mFlash, mJump, mNoise, mCrowning;

    GdpBar *m_gdpSlider_back, *m_gdpSlider;
    Label *m_gdpText, *m_damageText, *userInformation;
    std::vector<EquipBuildingCell*> m_equipeBuildingList;
    Object* mCrown;
    WIDGETS(m_gdpSlider_back, m_gdpSlider, m_gdpText, m_damageText, userInformation,
            m_equipeBuildingList, mCrown)
};

class PlayerUI : public BattleUserUI {};
class OtherUI : public BattleUserUI {};

// Marks the part of the display that a raid replaces.
class NormalBattleScreenUI : public Component {};

}  // namespace game
