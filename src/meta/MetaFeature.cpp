#include "meta/MetaFeature.h"

#include "meta/Screens.h"
#include "shell/Feature.h"

namespace game {

void installMeta([[maybe_unused]] const Feature& feature) {}

}  // namespace game
