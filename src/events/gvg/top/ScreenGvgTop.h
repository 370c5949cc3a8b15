#pragma once

#include "events/gvg/top/GvgTopViews.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// The hall of the world live: how to enter, or how the player's group stands in it.
class ScreenGvgTop : public ScreenBase {
public:
    void Initialize() override { mNotEntryView->mScreenScript = this; }
    void OnEnabledScreen() override;
    void OnBackKey() override;

    void UpdateView();
    void UpdateView(GvgInfoParam info);
    void OnCompletedGvgEntry() { UpdateView(); }

private:
    Routine<> load();
    static Routine<bool> fetch();

    CustomButton* mButtonBack;
    GvgNotEntryViewScript* mNotEntryView;
    GvgEntryViewScript* mEntryViwe;
    WIDGETS(mButtonBack, mNotEntryView, mEntryViwe)

    GvgInfoParam mGvgInfo;
};

}  // namespace game
