#include "shell/widgets/CustomButton.h"

#include "engine/core/Digits.h"
#include "shell/sound/MySoundManagerScript.h"

namespace game {

void CustomButton::PlaySE() {
    if (useSE) PlaySEDirect();
}

void CustomButton::PlaySEDirect() {
    // A sound that can't be played never holds a click up.
    auto number = seid.empty() ? static_cast<int>(SOUND_SE_NUM::TAP_L) : parseWhole(seid);
    if (number && MySoundManagerScript::HasInstance())
        MySoundManagerScript::Instance().PlaySE(*number, 0);
}

}  // namespace game
