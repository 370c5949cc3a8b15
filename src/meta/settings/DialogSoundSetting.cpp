/*
 * Lets three channels be changed with immediate effect and undone on leaving. Opening loads the
 * stored values, binds the buttons and remembers the starting state. Each change updates the row
 * and publishes all six values; only deciding saves them. If the dialog ends undecided, the
 * starting state is published again.
 */
#include "meta/settings/DialogSoundSetting.h"

namespace game {

void DialogSoundSetting::Channel::show() const {
    On_Image->setActive(!isOff);
    Off_Image->setActive(isOff);
    // At volume 10 only minus responds, at 1 only plus. A muted channel skips these limits, as the
    // next step disables both buttons anyway.
    Button_Plus->setInteractable(isOff || volume < VOLUME_MAX);
    Button_Minus->setInteractable(isOff || volume > VOLUME_MIN);
    for (CustomButton* step : {Button_Plus, Button_Minus}) step->setEnabled(!isOff);
    // Volume 3 lights bars 0 to 2.
    for (int i = 0; i < VOLUME_MAX; ++i) BarImages_Volume[i]->setActive(i < volume);
}

void DialogSoundSetting::OnEnabledScreen() {
    // The same dialog may open again, and an earlier decision would suppress the restoring.
    mIsDecided = false;
    closeWith({Button_Close, Button_Back}, Button_OutView);
    Button_Decide->onFirstClick(shown(), [this] { decide(); });
    // Has to come before the rows are drawn and before the starting state is captured below.
    loadStored();
    for (Channel* channel : {&BGM, &SE, &VC}) {
        bindChannel(*channel);
        channel->show();
    }
    // Not at the buttons, for a change of screen or the title take the dialog away, too.
    shown().onEnd([this, stored = chosen()] {
        if (!mIsDecided) publish(stored);
    });
}

void DialogSoundSetting::loadStored() {
    BGM.isOff = SettingSaveData::LoadSoundBGMOff();
    SE.isOff = SettingSaveData::LoadSoundSEOff();
    VC.isOff = SettingSaveData::LoadSoundVCOff();
    BGM.volume = SettingSaveData::LoadSoundBGMVolume();
    SE.volume = SettingSaveData::LoadSoundSEVolume();
    VC.volume = SettingSaveData::LoadSoundVCVolume();
}

void DialogSoundSetting::bindChannel(Channel& channel) {
    // Muting keeps the volume, so that unmuting brings back the old level.
    channel.Button_Off->onClick(
        shown(), [this, &channel] { change(channel, !channel.isOff, channel.volume); });
    for (auto [button, step] : {std::pair(channel.Button_Plus, 1), {channel.Button_Minus, -1}}) {
        button->onClick(shown(), [this, &channel, step] {
            change(channel, channel.isOff,
                   std::clamp(channel.volume + step, VOLUME_MIN, VOLUME_MAX));
        });
    }
}

void DialogSoundSetting::change(Channel& channel, bool isOff, int volume) {
    channel.isOff = isOff;
    channel.volume = volume;
    channel.show();
    publish(chosen());
}

SettingSaveDataChangeEvent DialogSoundSetting::chosen() const {
    return {BGM.isOff, SE.isOff, VC.isOff, BGM.volume, SE.volume, VC.volume};
}

void DialogSoundSetting::decide() {
    localPreferences().together([this] {
        SettingSaveData::SaveSoundBGMOff(BGM.isOff);
        SettingSaveData::SaveSoundSEOff(SE.isOff);
        SettingSaveData::SaveSoundVCOff(VC.isOff);
        SettingSaveData::SaveSoundBGMVolume(BGM.volume);
        SettingSaveData::SaveSoundSEVolume(SE.volume);
        SettingSaveData::SaveSoundVCVolume(VC.volume);
    });
    // Set before closing, or the end of the dialog would publish the old values over those just
    // saved.
    mIsDecided = true;
    close();
}

}  // namespace game
