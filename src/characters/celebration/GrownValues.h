#pragma once

#include <array>

#include "engine/layout/Bind.h"
#include "pool/characters/CharacterQueries.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// The eight values before and after, as both celebrations show them; see GrownValues.xml.
struct GrownValues {
    static constexpr Color mColorUpParam{254 / 255.f, 177 / 255.f, 45 / 255.f};
    static constexpr Color mColorNotUpParam{50 / 255.f, 50 / 255.f, 50 / 255.f};

    void show(const data_VessamorStatus& before, const data_VessamorStatus& after);
    void setActive(bool isActive);

    std::array<Label*, 8> mTextBeforeValues, mTextAfterValues;
    Object *objStatusL, *objStatusR, *objArrow;
    WIDGETS(mTextBeforeValues, mTextAfterValues, objStatusL, objStatusR, objArrow)
};

}  // namespace game
