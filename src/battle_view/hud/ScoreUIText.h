/*
 * Holds the labels for one dancer's score and her points per element. Callers write finished
 * strings through the setters or take a label by reference to work on it directly; Reset blanks
 * them all.
 */
#pragma once

#include <array>
#include <string>

#include "base/Game.h"
#include "base/helpers/CommonEnum.h"
#include "battle/replay/BattleCommon.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"

namespace game {

// A dancer's score, and below it her points in each element.
class ScoreUIText : public Component {
public:
    using UnitElementType = CommonEnum::UnitElementType;
    // The values index a table in ChangeUIPosition, so a change of order here needs the same
    // change there.
    enum class Position { Top, Bottom, Left, Right };

    // An element outside the array makes at() throw.
    Label& GetElementText(UnitElementType type) const { return *elementPoints.at(type); }
    Label& GetOverHeadText() const { return *overHeadScore; }
    void SetElementText(UnitElementType type, const std::string& points) {
        GetElementText(type).setText(points);
    }
    void SetOverheadText(const std::string& score) { overHeadScore->setText(score); }
    void Reset();
    void ChangeUIPosition(Position position);  // of each element's text in its place
    void ChangeColor(Label&, UnitElementType) {}
    void SetSpecialElementType(int type) { elementType = type; }
    int GetSpecialElementType() const { return elementType; }

private:
    int elementType = 0;

    Label* overHeadScore;
    std::array<Label*, BattleCommon::MAX_ELEMENT_COUNT> elementPoints;
    WIDGETS(overHeadScore, elementPoints)
};

}  // namespace game
