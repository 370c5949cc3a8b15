#pragma once

#include <string>
#include <vector>

#include "devtools/scenes/TestScenes.h"
#include "engine/ui/Slider.h"

namespace game {

// A download that only pretends: seven steps of half a second, and no files.
class DownloadAssetBundle : public Component {
public:
    void Initialize();
    Routine<> DLStart();

    float GetProgress() const;  // 0 without files
    int GetProgressCurrentSizeKB() const { return static_cast<int>(progress * kStepKB); }
    int GetProgressMaxSizeKB() const { return kSteps * kStepKB; }
    std::string getDLURL(const std::string& /*name*/) const { return ""; }

private:
    static constexpr int kSteps = 7, kStepKB = 1000;

    std::vector<std::string> downloadfiles;
    float progress = 0, DLper = 0, DLCount = 0;
};

// Shows it on a gauge.
class ScreenDownloadSample : public TestPage {
public:
    void OnEnabledScreen() override;

private:
    Routine<> run();
    void showProgress();

    DownloadAssetBundle* download;
    Slider* gauge;
    Label* textSize;
    CustomButton* buttonStart;
    WIDGETS(download, gauge, textSize, buttonStart)
    int mShownKB = -1;
};

}  // namespace game
