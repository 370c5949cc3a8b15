#pragma once

#include <optional>

#include "base/SingletonComponent.h"
#include "engine/layout/LayoutLoader.h"
#include "engine/platform/services/DesktopStore.h"

namespace game {

// What the desktop's store shows where a phone's would ask for money. It lies over the whole game,
// outside its screens, and takes all touches and the back key.
class TestStoreSheet : public SingletonComponent<TestStoreSheet>, public DesktopStore::Sheet {
public:
    explicit TestStoreSheet(LayoutLoader& layouts) : mLayouts(layouts) {}

    Routine<bool> offer(std::string productId) override { return show(std::move(productId), true); }
    Routine<> tellOfFailure(std::string productId) override;
    bool takeBackKey();  // false while it doesn't show

private:
    Routine<bool> show(std::string productId, bool isOffer);

    LayoutLoader& mLayouts;
    Bag mShown;
    std::optional<bool> mAnswer;
};

}  // namespace game
