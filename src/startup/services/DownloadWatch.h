#pragma once

#include "assets/loading/AssetManager.h"

namespace game {

// Tells the player of bundles that can't be had: once of each, unless she has asked for it, and of
// none for a minute after she has chosen to do without one.
class DownloadWatch : public Component {
public:
    void onStart() override;

private:
    void takeFailure(const AssetDownloadFailedEvent& failed);
    Routine<> tell(AssetDownloadFailedEvent failed);

    Bag mTelling;
    double mPeaceUntil = 0;  // by the engine's clock
};

}  // namespace game
