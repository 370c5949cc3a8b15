/*
 * Shows a short text in a window fitted to it and closes after a time that grows with the number
 * of lines, or at a tap from half a second on. Both ways end in selectButton0, which publishes an
 * answer only if the message asked for one.
 */
#include "shell/dialogs/DialogTextMessageCommon.h"

#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void DialogTextMessageCommon::OnEnabledScreen() {
    if (auto* param = argument<DialogTextMessageCommonParam>()) {
        Text_Detail->setText(param->item_detail);
        isSendMessage = param->is_send_message;
    }
    // The text must be set by now, as the fitting measures it, and timeToRead lays it out in the
    // room the label then has.
    fitWindow();
    after(shown(), timeToRead(), [this] { selectButton0(); });
    after(shown(), 0.5, [this] {  // a tap before that didn't mean it
        buttonOutView->tapped.on(shown(), [this](const Touch&) { selectButton0(); });
    });
}

// A second for two lines, and half a second for each further one.
double DialogTextMessageCommon::timeToRead() const {
    size_t lines = Text_Detail->layout(Text_Detail->object().size()).lines().size();
    // Five lines give 2.5 seconds; one line would give 0.5 and is raised to 1.
    return std::max(1.0, static_cast<double>(lines) / 2);
}

void DialogTextMessageCommon::fitWindow() {
    constexpr float kLowest = 200, kHighest = 960;
    Vec2 room = Text_Detail->object().size();
    // What the window has beyond the label is kept: a window of 300 with a label of 180 has
    // margins of 120, so a text of 250.4 is rounded up to 251 and gives 371.
    float margins = window->size().y - room.y;
    float text = std::ceil(Text_Detail->preferredHeight(room.x));
    window->setHeight(std::clamp(text + margins, kLowest, kHighest));
}

void DialogTextMessageCommon::selectButton0() {
    // The defaults are answer 0 and request 0, and numbered requests begin at 1, so none of them
    // takes this for its own.
    if (isSendMessage) publish(DialogMultipurposeResultEvent{});
    ScreenManager::Instance().RemoveScreen(ScreenName::TextMessageCommon);
}

void showTextMessage(DialogTextMessageCommonParam message) {
    ScreenManager::Instance().AddDialog(ScreenName::TextMessageCommon, std::move(message));
}

}  // namespace game
