#pragma once

#include <functional>
#include <string>
#include <vector>

#include "shell/dialogs/ScreenInformation.h"

namespace game {

// Base of what asks the player, before a battle, whether its cost is all right: nothing of a daily
// allowance, crystals or items. Who derives from it picks the question and goes on with the answer.
class ConfirmDialogBase {
public:
    static constexpr int YES = 1, NO = 0;
    using Callback = std::function<void(int questType, int typeValue)>;

    ConfirmDialogBase() = default;
    explicit ConfirmDialogBase(ScreenInformation information)
        : screenInformation(std::move(information)) {}
    virtual ~ConfirmDialogBase() = default;

    static ScreenInformation GetInformation(BattleType type, ExcuteType excute, std::string thema,
                                            std::string title, std::string function,
                                            int enableCount, std::string item, int itemCount,
                                            int paying, int payingitem, Button* button,
                                            std::vector<std::any> params = {});
    void SetScreenInformation(ScreenInformation information) {
        screenInformation = std::move(information);
    }

    // What follows runs as long as `behaviour`.
    virtual void CreateDialog(Component& /*behaviour*/, Button* /*button*/, ExcuteType /*type*/) {}

protected:
    virtual void ExcuteFreeFunction(Button* button, ExcuteType type, Callback callback);
    virtual void ExcutePayingFunction(Button* button, ExcuteType type, Callback callback);
    virtual void ExcuteUseItemFunction(Button* button, ExcuteType type, Callback callback);
    virtual void CreateMultiDialog(const std::string& DialogName, Button* owner, ExcuteType type,
                                   Callback callback, std::vector<std::string> replacements);
    virtual void DialogEventReceive(int selectButton, Button* owner, ExcuteType type,
                                    const Callback& callback);

    ScreenInformation screenInformation;

private:
    Routine<> confirm(std::string dialog, Ref<Button> owner, ExcuteType type, Callback callback,
                      std::vector<std::string> replacements);

    Bag DialogMultipurposeEventdisposable;  // the questions that are open
};

}  // namespace game
