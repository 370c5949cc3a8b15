#pragma once

#include "base/helpers/EnumUtils.h"
#include "shell/sound/SoundNumbers.h"

// Music and effects by their names, as scenarios ask for them. Second names come last.
namespace game {

const EnumNames<SOUND_BGM_NUM>& enumNames(SOUND_BGM_NUM);
const EnumNames<SOUND_SE_NUM>& enumNames(SOUND_SE_NUM);

}  // namespace game
