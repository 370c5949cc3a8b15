#pragma once

#include "shell/dialogs/ClosableDialog.h"

namespace game {

// The terms, to be read.
class DialogRule : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    Routine<> LoadRuleData(std::string path);

    Label* mTextRule;
    WIDGETS(mTextRule)
};

}  // namespace game
