#pragma once

#include <string>

#include "shell/screens/ScreenBase.h"

namespace game {

struct DialogTextMessageCommonParam {
    std::string item_detail;
    bool is_send_message = false;  // answers 0, as the message box does, when it closes
    bool is_block = false;
};

// A short text that goes away by itself once it can have been read, or at a tap.
class DialogTextMessageCommon : public ScreenBase {
public:
    void OnEnabledScreen() override;

    void selectButton0();

private:
    void fitWindow();
    double timeToRead() const;

    TouchArea* buttonOutView;
    Object* window;
    Label* Text_Detail;
    WIDGETS(buttonOutView, window, Text_Detail)
    bool isSendMessage = false;
};

void showTextMessage(DialogTextMessageCommonParam message);

}  // namespace game
