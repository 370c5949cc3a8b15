#pragma once

#include "assets/framework/Orvanta.h"

namespace game {

// Deletes all downloaded bundles when its object is destroyed.
class ClearAssetBundleDownloadCache : public Component {
public:
    void onDestroy() override { Orvanta::AssetBundle_DeleteAllStorageCache(); }
};

}  // namespace game
