/*
 * Places are given in pixels of the picture, and icons and markers are laid on the sheet at these
 * points. Along the way mPlaces grows into the rectangle around the places to be seen. onArrange
 * reads it to choose a scale and to shift the sheet within its frame. Before a map is filled
 * again, clear must remove the old objects and the old rectangle.
 */
#include "battle_view/maps/MapView.h"

#include <algorithm>
#include <cmath>

#include "base/addresses/AppDefine.h"
#include "shell/screens/ScreenName.h"

namespace game {

namespace {

constexpr Vec2 kPicture{1920, 1080};
constexpr Vec2 kRoom{170, 280};  // around a place, for its icon and the marker

void placeOnMap(Object& object, Vec2 place) {
    // Anchored to the top left corner, where the layout counts y upwards: the place {100, 200}
    // becomes the position {100, -200}.
    object.layout.anchorMin = object.layout.anchorMax = {0, 1};
    object.layout.position = {place.x, -place.y};
}

// How far a stretch of the picture that is so long lies from its edge, to have that middle.
float offsetFor(float middle, float length, float whole) {
    return std::clamp(middle - length / 2, 0.f, std::max(0.f, whole - length));
}

}  // namespace

void MapObject::UpdateContent(const MapObjectData& data) {
    placeOnMap(object(), data.pos);
    mTextObjectName->setText(data.name);
    mLockObject->setActive(data.isGray);
    mNextObject->setActive(data.isNext);
    mBossObject->setActive(data.isBossWaiting);
    mOnClickedStageIconButton = data.onClickedStageIconButton;
    // Drops the earlier handler, so that a second update does not leave two on the button.
    mTaps.clear();
    mButtonStageIcon->onClick(mTaps, [this, row = data.sdmap] { OnClickedStageIconButton(row); });
    mButtonStageIcon->setInteractable(!data.isGray);
    if (!data.assetID.empty()) mImageIcon->show(AppDefine::getResourceURL_MAPICON(data.assetID));
}

void MapObject::OnClickedStageIconButton(const data::SD_Map* stageData) const {
    if (mOnClickedStageIconButton) mOnClickedStageIconButton(stageData);
}

void CurrentMarker::Initialized(const std::string& screenName) {
    mStageSelectDecoObject->setActive(screenName == ScreenName::BattleStageSelect);
    mAreaSelectDecoObject->setActive(screenName == ScreenName::BattleAreaSelect);
    hop();
}

// By the clock, so that a marker that is made anew goes on where the old one was.
void CurrentMarker::hop() {
    constexpr double kHeight = 18, kSpeed = 3.6;
    // The absolute value turns the wave into hops between 0 and 18 that touch the ground about
    // every 0.87 seconds.
    double height = kHeight * std::abs(std::sin(Engine::get().unscaledTime() * kSpeed));
    mHopping->layout.position.y = static_cast<float>(height);
}

void MapView::showPicture(const std::string& assetId) {
    mImageMap->show(assetId.empty() ? "" : AppDefine::getResourceURL_MAPIMAGE(assetId));
}

void MapView::clear() {
    mParentMapObjects->destroyChildren();
    mPlaces.reset();
}

void MapView::keepInSight(Vec2 place) {
    // The first place is both corners of the span. After {300, 400} and {100, 500} it reaches from
    // {100, 400} to {300, 500}.
    auto [from, to] = mPlaces.value_or(Span{place, place});
    mPlaces = {{std::min(from.x, place.x), std::min(from.y, place.y)},
               {std::max(to.x, place.x), std::max(to.y, place.y)}};
}

void MapView::addIcon(const MapObjectData& data) {
    mMapObjectTemplate->instantiate<MapObject>(*mParentMapObjects).UpdateContent(data);
    keepInSight(data.pos);
}

// The marker does not widen the span, so the caller must keep its place in sight separately. The
// reference holds until clear() destroys the marker.
CurrentMarker& MapView::addMarker(Vec2 place, const std::string& screenName) {
    auto& marker = mCurrentMarkerTemplate->instantiate<CurrentMarker>(*mParentMapObjects);
    placeOnMap(marker.object(), place);
    marker.Initialized(screenName);
    return marker;
}

void MapView::onArrange(DrawState&) {
    Vec2 view = object().size();
    // A view without size would lead to a division of zero by zero below.
    if (view.x <= 0 || view.y <= 0) return;
    auto [from, to] = mPlaces.value_or(Span{{}, kPicture});
    Vec2 needed = to - from + kRoom * 2, middle = (from + to) * 0.5f;
    auto [whole, filling] = std::minmax({view.x / kPicture.x, view.y / kPicture.y});
    // At the lower bound the whole picture fits, at the upper one it fills the view. In a view of
    // 960 by 1080 these are 0.5 and 1. Places at x 200 and 1400 on one height need 1540 pixels
    // across, which gives about 0.62.
    float scale = std::clamp(std::min(view.x / needed.x, view.y / needed.y), whole, filling);

    Vec2 seen{std::min(view.x / scale, kPicture.x), std::min(view.y / scale, kPicture.y)};
    mFrame->layout.size = seen * scale;
    mSheet->scale = {scale, scale, 1};
    // The offset is in pixels of the picture, hence the scale. In the same example the middle is
    // 800 and 1540 pixels are seen, so the picture starts at 30, just the room left of the first
    // place.
    mSheet->layout.position = {-offsetFor(middle.x, seen.x, kPicture.x) * scale,
                               offsetFor(middle.y, seen.y, kPicture.y) * scale};
}

}  // namespace game
