#pragma once

#include <string>

#include "shell/dialogs/ClosableDialog.h"

namespace game {

// What all dialogs of the guild screen have: two buttons that close them, and a shade that doesn't.
class GuildDialog : public ClosableDialog {
public:
    void OnEnabledScreen() override;

protected:
    virtual void onOk() { close(); }  // once a showing, and then the button looks so

private:
    CustomButton *mButtonClose, *mButtonOk, *mButtonOutView;
    WIDGETS(mButtonClose, mButtonOk, mButtonOutView)
};

std::string memberCountText(int count);  // "12/50"

}  // namespace game
