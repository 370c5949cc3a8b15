#include "meta/settings/DialogHelp.h"

#include "base/addresses/AppDefine.h"

namespace game {

std::string DialogHelp::addressOf(const ArgumentDialogHelpParam* place) {
    std::string address = AppDefine::getHelpFilePath();
    return place ? address + "?first=" + place->first + "&second=" + place->second : address;
}

void DialogHelp::OnEnabledScreen() {
    closeWith({mButtonClose});
    imageFrame->load(addressOf(argument<ArgumentDialogHelpParam>()));
}

}  // namespace game
