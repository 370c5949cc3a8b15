/*
 * Lays the window out for one of two looks and fills the grid from param. The plain look has a
 * single page of at most five items. The festival look begins with a white flash, and
 * buttonOutView becomes active at its end, so that each tap then turns the page or, after the last
 * one, closes. The buttons, that last tap and the back key all end in OnBackKey(), which calls
 * OnQuit before the screen is removed.
 */
#include "meta/rewards/DialogItemGet.h"

#include "base/addresses/AppDefine.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

struct Measures {
    Vec2 window, gridPosition, spacing;
};
constexpr Measures kPlain{{1100, 520}, {0, 1}, {50, 80}};
constexpr Measures kFestival{{1180, 940}, {0, -13}, {94, 56}};
constexpr size_t kColumns = 5;
constexpr float kFestivalRow = 182;  // an icon with its gap, as the grid is scaled
constexpr const char* kFestivalBackground = "22_0000_0005";

}  // namespace

void DialogItemGet::OnEnabledScreen() {
    // The argument must be an ArgumentDialogItemGet: any_cast throws for another type or an empty
    // one. It comes before arrange(), as isFestival() reads param.
    param = std::any_cast<ArgumentDialogItemGet>(Argument);
    arrange();
    if (isFestival()) start(shown(), flash());
    showPage(0);
    for (CustomButton* button : {buttonClose, buttonOk})
        button->onFirstClick(shown(), [this] { OnBackKey(); });
    buttonOutView->onClick(shown(), [this] { goOn(); });
}

void DialogItemGet::arrange() {
    const Measures& measures = isFestival() ? kFestival : kPlain;
    Vec2 size = measures.window;
    if (isFestival()) {  // without the rows that its first page leaves free
        size_t items = std::min(param.ListItemGetParam.size(), PAGE_ITEM_MAX_FESTIVAL);
        // Integer division counts whole rows only: 7 items leave (20 - 7) / 5 = 2 rows, so the
        // height is 940 - 2 * 182 = 576. With 3 items it would be 394, and the plain height of 520
        // is used.
        auto freeRows = static_cast<float>((PAGE_ITEM_MAX_FESTIVAL - items) / kColumns);
        size.y = std::max(kPlain.window.y, size.y - freeRows * kFestivalRow);
    }
    window->setSize(size);
    Object& grid = objGridContent->object();
    grid.layout.position = measures.gridPosition;
    grid.get<Group>()->gap = measures.spacing;

    objDefaultBase->setActive(!isFestival());
    objFestivalBase->setActive(isFestival());
    imageBgFestival->show(isFestival() ? AppDefine::GetResourceURL_Background(kFestivalBackground)
                                       : "");
    imageWhite->object().setActive(isFestival());
    buttonOutView->object().setActive(!isFestival());
    buttonOutView->setInteractable(isFestival());
    imageBlinkCtrlTap->BlinkStop();
    imageBlinkCtrlTap->object().setActive(false);
}

Routine<> DialogItemGet::flash() {
    constexpr double kFullyWhite = 0.15, kFading = 1;
    imageWhite->color = {1, 1, 1, 1};
    co_await seconds(kFullyWhite);
    play(shown(), tween(*imageWhite, {1, 1, 1, 0}, kFading, &Image::color));
    // The fade isn't awaited, so the routine waits for its length before it hides the white.
    co_await seconds(kFading);
    imageWhite->object().setActive(false);
    imageBlinkCtrlTap->object().setActive(true);
    imageBlinkCtrlTap->BlinkPlay();
    buttonOutView->object().setActive(true);
}

void DialogItemGet::showPage(size_t page) {
    current_page = page;
    size_t most = isFestival() ? PAGE_ITEM_MAX_FESTIVAL : PAGE_ITEM_MAX_DEFAULT;
    // page * most must not exceed the size of the list. Of 23 festival items, page 1 starts at 20
    // and holds 3; an empty list gives an empty page 0.
    auto rest = std::span(param.ListItemGetParam).subspan(page * most);
    objGridContent->show(rest.first(std::min(most, rest.size())));
}

void DialogItemGet::goOn() {
    bool hasMore = (current_page + 1) * PAGE_ITEM_MAX_FESTIVAL < param.ListItemGetParam.size();
    isFestival() && hasMore ? showPage(current_page + 1) : OnBackKey();
}

void DialogItemGet::OnBackKey() {
    // Taken out before it is called, so that a second OnBackKey(), even from within the callback,
    // can't call it again.
    if (auto onQuit = std::exchange(param.OnQuit, {})) onQuit();
    ScreenManager::Instance().RemoveScreen(ScreenName::DialogItemGet);
}

}  // namespace game
