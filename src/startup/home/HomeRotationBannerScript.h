#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/OnOffMarker.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

struct HomeRotationBannerCellData {
    std::string textureName;
    int32_t type = 0, param = 0;  // what a tap does, and with what
    std::string iD;               // of the campaign
    int num = 0;
    int32_t hurry_flag = 0;  // 1: it says so when the end is near
    int32_t endtime = 0;     // Unix seconds
};

// A picture of a campaign, which leads there when it is tapped.
class HomeRotationBannnerCell : public QmrListViewCell<HomeRotationBannerCellData> {
public:
    static constexpr double CHECKWAIT = 60;  // seconds between two looks at the time that is left

    void UpdateContent(const HomeRotationBannerCellData& data) override;
    void onStart() override;
    void onUpdate(const Tick& tick) override;

private:
    void UpdateHurry();
    void open() const;

    PictureSlot* bannerImage;
    CustomButton* mButton;
    Object* hurryBackImage;
    Label* hurryText;
    WIDGETS(bannerImage, mButton, hurryBackImage, hurryText)

    HomeRotationBannerCellData mData;
    double checktime = 0;
};

// Dots that tell which banner shows, or its number when there are more banners than dots.
class HomeRotationBannerCurrentPositionMarkerManager : public Component {
public:
    void Initialize(int max, int current);
    void UpdateMarker(int current);

private:
    std::vector<OnOffMarker*> Markers;
    Label* TextPositionText;
    WIDGETS(Markers, TextPositionText)
    int max = 0;
};

// The banners of the campaigns that are on, one at a time.
class HomeRotationBannerScript : public QmrListView<HomeRotationBannerCellData> {
public:
    Ref<HomeRotationBannerCurrentPositionMarkerManager> postionMarker;

    void Initialize();
    void DataListSet();
    void AutoScrollSetting(bool isOn);
    void LoopLisSetting(bool isLoop) { SetLoop(isLoop); }
    void OnScrollButton(int vec);  // -1 back, 1 on
    int ListCount() const { return getCellDataCount(); }

    void onitemchange(int i) { postionMarker->UpdateMarker(i); }
    static void onSnapScroll();

private:
    std::vector<ResourceRequest<SpritePtr>> mPictures;  // or each would be loaded at every turn
};

}  // namespace game
