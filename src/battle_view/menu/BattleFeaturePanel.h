/*
 * Declares the forecast panel, whose six labels can be filled together, shown singly and faded as
 * a group. UpdateMessage() writes the texts, ChangeActiveFeatureLogUI() picks the lines to be
 * seen, and ChangeActive() switches the whole panel, which Initialize() leaves hidden.
 */
#pragma once

#include <array>
#include <cstdint>
#include <string>

#include "base/Game.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"

namespace game {

// The panel that foretells what the lives on this stage will bring.
class BattleFeature : public Component {
public:
    // One for each line, from the top.
    enum DisplayFlag : uint16_t {
        None = 0,
        Level = 1,
        Equip = 2,
        Exp = 4,
        Gold = 8,
        HourQuestTime = 16,
        AveQuestTime = 32,
        // The sum of the six bits above. Another line would need its own bit, a larger kLines and
        // a place in lines().
        All = 63
    };

    void Initialize() { ChangeActive(false); }
    void ChangeActive(bool isShown) { predicateObject->setActive(isShown); }
    void SetCanvasGroupeAlpha(float alpha) { groupe->alpha = alpha; }
    void UpdateMessage();
    void ChangeActiveFeatureLogUI(uint16_t flags);
    static std::string GetText(const std::string& key);

private:
    static constexpr size_t kLines = 6;
    // The order has to match the bits of DisplayFlag and the forecast table in UpdateMessage(),
    // since both are matched by position alone.
    std::array<Label*, kLines> lines() const {
        return {predictedlevelup, predictedGetEquipPer, predictedGetExp,
                predictedGetGold, predictedQuestHour,   predictedAveQuest};
    }

    Object* predicateObject;
    Label *predictedlevelup, *predictedGetEquipPer, *predictedGetExp, *predictedGetGold,
        *predictedQuestHour, *predictedAveQuest;
    CanvasGroup* groupe;
    WIDGETS(predicateObject, predictedlevelup, predictedGetEquipPer, predictedGetExp,
            predictedGetGold, predictedQuestHour, predictedAveQuest, groupe)
    std::array<std::string, kLines> mFormats;  // as they were at the first filling
};

}  // namespace game
