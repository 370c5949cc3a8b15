#pragma once

#include <array>

#include "base/settings/SettingSaveData.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// Mutes music, effects and voices, and sets their volumes. Every change is heard at once, but
// stays only if the player decides on it.
class DialogSoundSetting : public ClosableDialog {
public:
    static constexpr int VOLUME_MIN = 1, VOLUME_MAX = 10;

    void OnEnabledScreen() override;

private:
    // One row of the dialog, with what has been chosen in it.
    struct Channel {
        void show() const;

        bool isOff = false;
        int volume = 0;

        Object *On_Image, *Off_Image;
        std::array<Object*, VOLUME_MAX> BarImages_Volume;
        CustomButton *Button_Off, *Button_Plus, *Button_Minus;
        WIDGETS(On_Image, Off_Image, BarImages_Volume, Button_Off, Button_Plus, Button_Minus)
    };

    void loadStored();
    void bindChannel(Channel& channel);
    void change(Channel& channel, bool isOff, int volume);
    SettingSaveDataChangeEvent chosen() const;
    void decide();

    Channel BGM, SE, VC;
    CustomButton *Button_OutView, *Button_Close, *Button_Back, *Button_Decide;
    WIDGETS(BGM, SE, VC, Button_OutView, Button_Close, Button_Back, Button_Decide)
    bool mIsDecided = false;
};

}  // namespace game
