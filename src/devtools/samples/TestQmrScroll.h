#pragma once

#include <string>

#include "devtools/ToolSettings.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Image.h"
#include "shell/lists/QmrListView.h"

namespace game {

struct QmrListViewCellDataSample {
    std::string TextureName, ClickExecID, Message;
    int Num = 0;
};

// A banner that fetches its picture from the web; one that can't be had stays hidden.
class QmrListViewCellSample : public QmrListViewCell<QmrListViewCellDataSample> {
public:
    bool IsTexLoading = false;

    void UpdateContent(const QmrListViewCellDataSample& entry) override;
    void OnPointerClick();
    void onStart() override;

private:
    Routine<> load();

    Image* BannerImage;
    WIDGETS(BannerImage)
    const std::string mFolder = toolAddress(ToolSettings::load().bannerFolder);
    std::string TextureName;
    int Num = -1, ClickExecID = -1;
    Bag LoadTexturDisposable;
};

// A list of banners, to try the list view with.
class TestQmrScroll : public QmrListView<QmrListViewCellDataSample> {
public:
    static constexpr int kFirstCount = 50;

    void DataListSetByCount(int count);
    void AutoScrollSetting(bool on) { Controller().SetAutoScroll(on ? 1 : 0, 0.3f); }
    void LoopLisSetting(bool on) { SetLoop(on); }

    void onStart() override;
    void onLateUpdate(const Tick& tick) override;  // banners shrink until all columns fit

private:
    Vec2 mFullInterval;
};

}  // namespace game
