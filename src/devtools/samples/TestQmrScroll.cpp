/*
 * Fills a list view with numbered banners, each of which fetches its own picture.
 * DataListSetByCount() builds the entries, the list hands them to its cells through
 * UpdateContent(), and a cell then starts load() for the picture. Cells are reused, so their state
 * follows the entry's Num.
 */
#include "devtools/samples/TestQmrScroll.h"

#include <algorithm>

#include "devtools/scenes/TestScenes.h"
#include "devtools/web/ObservableWebRequest.h"
#include "engine/core/Log.h"
#include "engine/ui/Button.h"
#include "shell/screens/SceneManager.h"

namespace game {
namespace {

constexpr int kLeadsOn = 5;  // the banner that can be tapped

// Which banner an entry has: the same run five times over, with the last one changed.
int patternAt(int index) {
    // Entry 12 gives 12 % 10 = 2 and so banner 2. Entry 49 is the last of a round of 50 and gives
    // 5, where the run alone would give 4.
    constexpr int kRun[] = {1, 2, 2, 3, 3, 3, 4, 4, 4, 4}, kLength = 50;
    return index % kLength == kLength - 1 ? kLeadsOn : kRun[index % std::size(kRun)];
}

}  // namespace

void QmrListViewCellSample::onStart() {
    object().get<Button>()->onClick(life(), [this] { OnPointerClick(); });
}

void QmrListViewCellSample::UpdateContent(const QmrListViewCellDataSample& entry) {
    if (entry.Num == Num) return;  // all else follows from it
    // The load for the former entry has to go first, or its picture could still arrive in a cell
    // that now shows another.
    LoadTexturDisposable.clear();
    ClickExecID = std::stoi(entry.ClickExecID);
    Num = entry.Num;
    TextureName = entry.TextureName;
    // Hidden until load() has a picture, so that the former banner is not seen under the new
    // entry.
    BannerImage->object().setActive(false);
    start(LoadTexturDisposable, load());
}

Routine<> QmrListViewCellSample::load() {
    IsTexLoading = true;
    std::string address = mFolder + TextureName + ".png";
    try {
        BannerImage->sprite =
            co_await Lib::ObservableWebRequest::GetTexture({address, TestScenes::kPatience}, {});
        BannerImage->object().setActive(BannerImage->sprite != nullptr);
    } catch (const Lib::HttpRequestErrorException& failure) {
        logWarning(address, " can't be had: ", failure.what());
    }
    IsTexLoading = false;
}

void QmrListViewCellSample::OnPointerClick() {
    if (ClickExecID == kLeadsOn) SceneManager::Instance().SetScene(TestScenes::kScrollSample);
}

void TestQmrScroll::onStart() {
    // Kept because onLateUpdate() overwrites CellInterval; scaling that value again would shrink
    // it further with each frame.
    mFullInterval = CellInterval;
    DataListSetByCount(kFirstCount);
}

void TestQmrScroll::onLateUpdate(const Tick& tick) {
    constexpr float kSmallest = 0.3f, kMargin = 48;  // for the scroll bar
    bool isFlat = Controller().directionOfRecognize == QmrListViewScrollController::Horizontal;
    Vec2 view = object().size();
    float fitting = isFlat ? view.y / mFullInterval.y : (view.x - kMargin) / mFullInterval.x;
    // For a view 648 wide, an interval of 300 and 3 columns, (648 - 48) / 300 = 2 columns fit, and
    // 2 / 3 gives a share of 0.67. A column count of zero is taken as one.
    float share = std::clamp(fitting / std::max(CellColumnNum, 1), kSmallest, 1.f);
    CellInterval = mFullInterval * share;
    QmrListView::onLateUpdate(tick);
    for (QmrListViewCellBase* cell : Cells()) cell->object().scale = {share, share, 1};
}

void TestQmrScroll::DataListSetByCount(int count) {
    std::vector<Data> entries;
    for (int i = 0; i < count; ++i) {
        std::string banner = std::to_string(patternAt(i));
        entries.push_back({"dummybanner0" + banner, banner, text("Cell ", i), i});
    }
    SetUpScroll(std::move(entries));
}

}  // namespace game
