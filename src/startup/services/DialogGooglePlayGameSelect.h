#pragma once

#include "shell/dialogs/ClosableDialog.h"

namespace game {

// Leads to the achievements and leaderboards of the platform's game services.
class DialogGooglePlayGameSelect : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    CustomButton *mButtonAchievements, *mButtonLeaderboard;
    WIDGETS(mButtonAchievements, mButtonLeaderboard)
};

}  // namespace game
