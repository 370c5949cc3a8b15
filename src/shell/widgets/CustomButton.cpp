#include "shell/widgets/CustomButton.h"

#include <charconv>

#include "shell/sound/MySoundManagerScript.h"

namespace game {

void CustomButton::PlaySE() {
    if (useSE) PlaySEDirect();
}

void CustomButton::PlaySEDirect() {
    // A sound that can't be played never holds a click up.
    int number = static_cast<int>(SOUND_SE_NUM::TAP_L);
    const char* end = seid.data() + seid.size();
    if (!seid.empty() && std::from_chars(seid.data(), end, number).ptr != end) return;
    if (MySoundManagerScript::HasInstance()) MySoundManagerScript::Instance().PlaySE(number, 0);
}

}  // namespace game
