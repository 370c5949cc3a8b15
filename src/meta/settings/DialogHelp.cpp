/*
 * Builds the address of a help page, with or without a chosen place, and loads it into the web
 * view.
 */
#include "meta/settings/DialogHelp.h"

#include "base/addresses/AppDefine.h"
#include "engine/core/Log.h"

namespace game {

std::string DialogHelp::addressOf(const ArgumentDialogHelpParam* place) {
    std::string address = AppDefine::getHelpFilePath();
    // With "a" and "b" this appends "?first=a&second=b". Both parts go in unescaped, so they must
    // already suit a query.
    return place ? address + "?first=" + place->first + "&second=" + place->second : address;
}

void DialogHelp::OnEnabledScreen() {
    closeWith({mButtonClose});
    std::string address = addressOf(argument<ArgumentDialogHelpParam>());
    logError("the help opens ", address);  // always at this level, so that every log has it
    imageFrame->load(address);
    logError("the help opened ", address);
}

}  // namespace game
