#pragma once

#include "engine/ui/Scroll.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// The terms, to be read.
class DialogRule : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    Routine<> LoadRuleData(std::string path);

    ScrollView* mScroll;
    Label* mTextRule;
    WIDGETS(mScroll, mTextRule)
};

}  // namespace game
