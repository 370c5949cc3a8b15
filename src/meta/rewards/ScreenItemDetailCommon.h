#pragma once

#include "shell/screens/ScreenBase.h"

namespace game {

// Says what an item is. A tap anywhere closes it.
class ScreenItemDetailCommon : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override { selectButton0(); }

    void selectButton0();

private:
    CustomButton* buttonOutView;
    Label *Text_Name, *Text_Detail;
    WIDGETS(buttonOutView, Text_Name, Text_Detail)
};

}  // namespace game
