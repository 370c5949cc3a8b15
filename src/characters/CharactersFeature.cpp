#include "characters/CharactersFeature.h"

#include "characters/Screens.h"
#include "characters/widgets/CharacterWidgets.h"
#include "shell/Feature.h"

namespace game {

void installCharacters(const Feature& feature) {
    registerCharacterWidgets(feature.layouts);
    SCREEN(DialogHenseiSortSetting);
}

}  // namespace game
