#include "shell/screens/FailureNotice.h"

#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void FailureNotice::show() {
    // One is enough for everything that fails until it has been read.
    static std::weak_ptr<const int> open;
    if (!open.expired()) return;
    DialogMultipurposeParam param("DIALOG_SCREENFAILED");
    open = param.request;
    ScreenManager::Instance().AddDialog(ScreenName::DialogMultipurpose, std::move(param));
}

}  // namespace game
