#include "startup/services/PopUpWatch.h"

#include <algorithm>

#include "pool/core/Neighbours.h"
#include "pool/core/PopUpQueue.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/PlayShow.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

constexpr std::string_view kPopUp = "a pop-up";

// The results of what she has done herself open over whatever she is doing in her town.
bool mayOpen(const std::string& stocked) {
    const ScreenManager& screens = ScreenManager::Instance();
    if (!screens.CheckDisable(stocked)) return false;
    const auto& results = ScreenName::RESULTS;
    if (std::ranges::find(results, stocked) == results.end()) return screens.IsQuiet();
    return isClosed(ScreenName::DialogNetworkError) && !SceneManager::Instance().CheckLoading() &&
           !screens.CheckSameLastScreen(ScreenName::Initialize);
}

}  // namespace

std::string_view PopUpWatch::findDue() {
    const auto& pool = poolOf<PopUpQueue>();
    const auto& stocked = ScreenManager::Instance().GetStockDialogs();
    if (stocked.empty() && !pool.HasPopUp()) return "";
    const FadeManager& fades = FadeManager::Instance();
    if (fades.CheckMaskEnabled() || !fades.CheckWhiteFadeInEnd() ||
        Connected<TutorialProgress>::get().isTutorial())
        return "";
    for (const auto& request : stocked) {
        if (mayOpen(request.screenid)) return request.screenid;
    }
    // Nor over the show of a draw, which is no dialog.
    return pool.MayOpenPopUp() && ScreenManager::Instance().IsPlayableInstantAdv() ? kPopUp : "";
}

void PopUpWatch::onUpdate(const Tick&) {
    constexpr int kSettled = 3;  // between two dialogs or calls there may be a frame without one
    const std::string_view due = findDue();
    mFrames = due == mDue ? mFrames + 1 : 1;
    mDue = due;
    if (mDue.empty() || mFrames < kSettled) return;
    mFrames = 0;
    mDue == kPopUp ? poolOf<PopUpQueue>().StackPopUpOpenWithCheck()
                   : ScreenManager::Instance().OpenStockDialog(mDue);
}

}  // namespace game
