/*
 * Drives several animations from one button and one slider. While the first of them plays, its
 * running time moves the slider; a change of the slider goes the other way and sets the time of
 * all. Both ways convert through mRange.
 */
#include "devtools/samples/TestPlayer.h"

#include "base/formats/TextFormat.h"

namespace game::AE {

void TestPlayer::onStart() {
    for (AEPlayer* player : players) player->Initialize();
    buttonPlay->onClick(life(), [this] { OnClick(); });
    slider->onChange(life(), [this](double) { OnSlider(); });
    showTime();
}

void TestPlayer::onLateUpdate(const Tick&) {
    // The first animation stands for all, so the list must not be empty.
    if (!players.front()->CheckPlay()) return;
    slider->setValue(players.front()->GetRunnningTime() / mRange);
    showTime();
}

void TestPlayer::OnClick() {
    mRange = players.front()->GetPlayTime();
    for (AEPlayer* player : players) {
        player->SetTime(1);
        player->Play();
    }
}

void TestPlayer::OnSlider() {
    for (AEPlayer* player : players) player->SetTime(sliderTime());
    showTime();
}

void TestPlayer::showTime() {
    textTime->setText(formatText("{0:F2} / {1:F2}秒", {sliderTime(), mRange}));
}

}  // namespace game::AE
