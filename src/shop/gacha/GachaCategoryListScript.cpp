/*
 * Keeps the column of gacha banners, of which the chosen one stands shifted from the rest. A click
 * goes from the cell to the list, which tells the gacha screen, moves the banners and then stores
 * the new index. Cells are refilled as the list scrolls, so each compares its index with the
 * list's to find its place.
 */
#include "shop/gacha/GachaCategoryListScript.h"

#include "pool/shop/GachaQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/SoundNumbers.h"
#include "shop/gacha/ScreenGacha.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

void GachaCategoryCell::onStart() {
    mButtonCategory->SetSEID(static_cast<int>(SOUND_SE_NUM::BANNERSLIDE));
    // listScript is set later, by UpdateContent(); the handler reads it and DataIndex at the
    // click, so it follows the cell's present content.
    mButtonCategory->onClick(life(), [this] { listScript->ChangeIndex(DataIndex, false); });
}

void GachaCategoryCell::UpdateContent(const GachaCategoryCellData& data) {
    constexpr Color kPlain{1, 0.7294118f, 0.7294118f, 1};
    listScript = data.ListScript;
    // A title number below 1 means there is no picture: the name is then shown on a plain colour.
    const bool hasPicture = data.GraImageTitle >= 1;
    mImageBanner->show(gachaPicture(data.GraImageTitle, 2000));
    // A banner with a picture hides until its sprite is there; one without must stay visible, as
    // it never gets one.
    mImageBanner->image().hidesWithoutSprite = hasPicture;
    mImageBanner->image().color = hasPicture ? Color{} : kPlain;
    mTextName->setText(data.Name);
    mTextName->object().setActive(!hasPicture);
    UpdateMarker();
    // A cell that isn't the current one goes back to rest. The current one jumps to its place
    // without a tween, and if it is already selected it is left alone, so a running tween isn't
    // cut short.
    if (listScript->IndexCurrent() != DataIndex) {
        BannerPositionInit();
    } else if (!selected) {
        BannerPositionMove(true);
    }
}

void GachaCategoryCell::UpdateMarker() {
    const auto& titles = poolOf<GachaQueries>().SortedListGachaTitle();
    // The titles are read anew and may be fewer than when the cell was filled, hence the check of
    // the range.
    mImageMarker->setActive(!TutorialCityManager::Instance().isTutorial() && DataIndex >= 0 &&
                            DataIndex < std::ssize(titles) && offersFreeDraw(*titles[DataIndex]));
}

void GachaCategoryCell::BannerPositionInit() {
    // A tween still running would pull the banner out again after the reset.
    seq.kill();
    mImageBanner->object().layout.position.x = INIT_X;
    selected = false;
}

void GachaCategoryCell::BannerPositionMove(bool initialize) {
    auto x = [](Object& banner) -> float& { return banner.layout.position.x; };
    selected = true;
    if (initialize) {
        x(mImageBanner->object()) = INIT_X + MOVE_DISTANCE;
    } else {
        seq = play(life(), tween(mImageBanner->object(), INIT_X + MOVE_DISTANCE, 0.2, x));
    }
}

void GachaCategoryListScript::onStart() {
    mImageListUp->onClick(life(), [this] { OnScrollButton(-1); });
    mImageListDown->onClick(life(), [this] { OnScrollButton(1); });
    everyFrame(life(), [this] { showArrows(); });
}

void GachaCategoryListScript::UpdateList(int current_index) {
    using enum GACHA_CATEGORY;
    // The first four banners take their category from their position; those after them get NONE.
    constexpr GACHA_CATEGORY kByPosition[] = {UNIT, EQUIP, UNIT, STEPUP};
    constexpr int kBelowFirst = 4;  // banners in view
    std::vector<GachaCategoryCellData> cells;
    for (const auto& title : poolOf<GachaQueries>().SortedListGachaTitle()) {
        const size_t at = cells.size();
        cells.push_back({at < std::size(kByPosition) ? kByPosition[at] : NONE,
                         static_cast<int>(at) + 1, title->gra.image_title, title->name, this});
    }
    // Stored before the early return, so the arrows go by the new count even when the list is
    // empty.
    const int before = std::exchange(cell_count, static_cast<int>(cells.size()));
    if (cells.empty() && TutorialCityManager::Instance().isTutorial()) return;

    QmrListViewScrollController& controller = Controller();
    const float below = static_cast<float>(current_index) - controller.currentScrollPosition();
    // At scroll position 3, banner 6 lies 3 below the first and is in view; banner 9 lies 6 below
    // and isn't.
    const bool isInView = below >= 0 && below <= kBelowFirst;
    SetUpScroll(std::move(cells));
    controller.movementType = scrolls() ? controller.Elastic : controller.Clamped;
    // Nothing needs to move, so a plain refresh keeps her scroll position.
    if (isInView && before == cell_count) return;
    // Brings a banner out of view to the lower end: 9 gives top 5, while 2 gives 0 and not -2. If
    // it was in view but the count changed, the list returns to the top.
    const int top = isInView ? 0 : std::max(current_index - kBelowFirst, 0);
    controller.ResetCurrentScrollPosition(static_cast<float>(top));
    controller.ScrollTo(top, 0);
}

void GachaCategoryListScript::IsEnableArrow(bool isEnabled) {
    mHasArrows = isEnabled;
    showArrows();
}

void GachaCategoryListScript::showArrows() {
    const bool shows = mHasArrows && scrolls();
    const float position = Controller().currentScrollPosition();
    // The last position to scroll to: 8 banners with an end margin of 4 give 3, where the down
    // arrow goes out.
    const auto last = static_cast<float>(cell_count - ScrollEndMarginCount() - 1);
    mImageListUp->object().setActive(shows && position > 0);
    mImageListDown->object().setActive(shows && position < last);
}

void GachaCategoryListScript::ChangeIndex(int index, bool initialize) {
    // With initialize set, the same index passes too, so that its banner can be placed again.
    if (index == index_current && !initialize) return;
    if (auto* screen = ScreenManager::Instance().GetScreen<ScreenGacha>(ScreenName::Gacha)) {
        screen->ChangeIndex(index);
    }
    for (GachaCategoryCell* banner : banners()) {
        banner->BannerPositionInit();
        if (banner->DataIndex == index) banner->BannerPositionMove(initialize);
    }
    // Set last: while the screen changes, IndexCurrent() still gives the old index.
    index_current = index;
}

void GachaCategoryListScript::InitializeBannerPosition() {
    for (GachaCategoryCell* banner : banners()) banner->BannerPositionInit();
}

// Does nothing if no cell holds that index now; such a banner gets its marker when a cell is
// filled with it.
void GachaCategoryListScript::UpdateMarker(int index) {
    for (GachaCategoryCell* banner : banners()) {
        if (banner->DataIndex == index) banner->UpdateMarker();
    }
}

void GachaCategoryListScript::OnScrollButton(int vec) {
    Controller().ScrollBy(static_cast<float>(vec), 0.3f);
}

}  // namespace game
