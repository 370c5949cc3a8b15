#include "characters/CharactersFeature.h"

#include "characters/Screens.h"
#include "characters/widgets/TapVoiceSoundPlayObject.h"
#include "characters/widgets/VessamorImageBase.h"
#include "shell/Feature.h"

namespace game {

void installCharacters(const Feature& feature) {
    feature.layouts.registerWidget<VessamorImageBase>("VessamorImageBase").extends<PictureSlot>();
    feature.layouts.registerWidget<TapVoiceSoundPlayObject>("TapVoiceSoundPlayObject");
}

}  // namespace game
