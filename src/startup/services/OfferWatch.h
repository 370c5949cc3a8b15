#pragma once

#include "base/Game.h"

namespace game {

// Follows the server's clock. When the server's offers have changed, the main screen in front
// fetches them anew, in the first quiet moment.
class OfferWatch : public Component {
public:
    void onUpdate(const Tick&) override;

private:
    int mQuietFrames = 0;
    int64_t mLooked = 0;  // at all the offers' dates: once a second is enough
    int64_t mTried = 0;   // to fetch them, whatever has come of it
};

}  // namespace game
