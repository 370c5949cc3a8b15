#pragma once

#include <algorithm>

#include "battle_view/maps/MapView.h"
#include "shell/display/ResolutionManager.h"
#include "shell/lists/QmrListView.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// What both maps have: a picture with places on it, beside a list of the same places.
class MapScreen : public ScreenBase {
public:
    void OnEnabledScreen() override { ResolutionManager::Instance().SetFrame(true); }
    void OnDisableScreen() override {
        ResolutionManager::Instance().SetFrame(false);
        mMap->clear();
    }

protected:
    MapView* mMap;
    CustomButton* mButtonBack;
    WIDGETS(mMap, mButtonBack)
};

// A list of places, in one of which the player is.
template <class TData>
class PlaceList : public QmrListView<TData> {
public:
    const std::vector<TData>& GetCellData() const { return this->cellData; }
    // Of several the last; null when she is elsewhere.
    const TData* selected() const {
        const auto& cells = GetCellData();
        auto found = std::ranges::find_if(cells.rbegin(), cells.rend(), &TData::mIsSelected);
        return found == cells.rend() ? nullptr : &*found;
    }

protected:
    void showPlaces(std::vector<TData> places, bool isResetPosition) {
        this->SetUpScroll(std::move(places));
        if (!isResetPosition) return;
        const TData* here = selected();
        int row = here ? static_cast<int>(here - GetCellData().data()) : 0;
        int last = std::max(0, this->Controller().dataCount() - 1);
        this->Controller().ResetCurrentScrollPosition(static_cast<float>(std::min(row, last)));
    }
};

}  // namespace game
