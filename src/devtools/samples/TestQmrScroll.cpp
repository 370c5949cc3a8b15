#include "devtools/samples/TestQmrScroll.h"

#include "base/addresses/Arrival.h"
#include "devtools/scenes/TestScenes.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/ui/Button.h"
#include "shell/screens/SceneManager.h"

namespace game {
namespace {

constexpr int kLeadsOn = 5;  // the banner that can be tapped

// Which banner an entry has: the same run five times over, with the last one changed.
int patternAt(int index) {
    constexpr int kRun[] = {1, 2, 2, 3, 3, 3, 4, 4, 4, 4}, kLength = 50;
    return index % kLength == kLength - 1 ? kLeadsOn : kRun[index % std::size(kRun)];
}

}  // namespace

void QmrListViewCellSample::onStart() {
    object().get<Button>()->onClick(life(), [this] { OnPointerClick(); });
}

void QmrListViewCellSample::UpdateContent(const QmrListViewCellDataSample& entry) {
    if (entry.Num == Num) return;  // all else follows from it
    LoadTexturDisposable.clear();
    ClickExecID = std::stoi(entry.ClickExecID);
    Num = entry.Num;
    TextureName = entry.TextureName;
    BannerImage->object().setActive(false);
    start(LoadTexturDisposable, load());
}

Routine<> QmrListViewCellSample::load() {
    IsTexLoading = true;
    App& app = App::get();
    std::string address = mFolder + TextureName + ".png";
    auto exchange = co_await fetchForTest(address);
    IsTexLoading = false;
    if (std::string failure = failureOf(*exchange); !failure.empty()) {
        logWarning(address, " can't be had: ", failure);
        co_return;
    }
    BannerImage->sprite = app.pictures.decodeNow(address, exchange->body());
    BannerImage->object().setActive(BannerImage->sprite != nullptr);
}

void QmrListViewCellSample::OnPointerClick() {
    if (ClickExecID == kLeadsOn) SceneManager::Instance().SetScene(TestScenes::kScrollSample);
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
