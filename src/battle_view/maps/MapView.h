#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/layout/Template.h"
#include "engine/ui/Label.h"
#include "records/master/MasterBattles.h"
#include "shell/widgets/CustomButton.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// Where a row of the master data stands: pixels of the map's picture, y downwards.
Vec2 placeOf(const auto& row) {
    return {static_cast<float>(row.pos_x), static_cast<float>(row.pos_y)};
}

struct MapObjectData {
    std::string name;
    std::string assetID;  // empty: it keeps the picture of its layout
    bool isGray = false;  // locked
    Vec2 pos;
    const data::SD_Map* sdmap = nullptr;
    bool isNext = false;
    std::function<void(const data::SD_Map*)> onClickedStageIconButton;
    bool isBossWaiting = false;
};

// A stage on the map.
class MapObject : public Component {
public:
    void UpdateContent(const MapObjectData& data);
    void OnClickedStageIconButton(const data::SD_Map* stageData) const;

private:
    Label* mTextObjectName;
    PictureSlot* mImageIcon;
    Object *mLockObject, *mNextObject, *mBossObject;
    CustomButton* mButtonStageIcon;
    WIDGETS(mTextObjectName, mImageIcon, mLockObject, mNextObject, mBossObject, mButtonStageIcon)

    std::function<void(const data::SD_Map*)> mOnClickedStageIconButton;
    Bag mTaps;
};

// "You are here", hopping over a stage or an area.
class CurrentMarker : public Component {
public:
    void Initialized(const std::string& screenName);
    void SetAreaName(const std::string& name) { mTextAreaNumber->setText(name); }
    void onUpdate(const Tick&) override { hop(); }

private:
    void hop();

    Object *mHopping, *mStageSelectDecoObject, *mAreaSelectDecoObject;
    Label* mTextAreaNumber;
    WIDGETS(mHopping, mStageSelectDecoObject, mAreaSelectDecoObject, mTextAreaNumber)
};

// A map in its frame. The picture and what stands on it are scaled together: as large as fills the
// frame, but never so large that a place is out of sight.
class MapView : public Component {
public:
    TemplatePtr mMapObjectTemplate, mCurrentMarkerTemplate;

    void showPicture(const std::string& assetId);
    void clear();  // of icons and marker
    void keepInSight(Vec2 place);
    void addIcon(const MapObjectData& data);
    CurrentMarker& addMarker(Vec2 place, const std::string& screenName);

    void onArrange(DrawState&) override;

private:
    Object *mFrame, *mSheet, *mParentMapObjects;
    PictureSlot* mImageMap;
    WIDGETS(mFrame, mSheet, mParentMapObjects, mImageMap)

    struct Span {
        Vec2 from, to;
    };
    std::optional<Span> mPlaces;
};

}  // namespace game
