#pragma once

#include <optional>

#include "records/master/MasterData.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// The pages that explain one feature, once on each device. Its argument is their label, an int32_t.
class DialogSpotTutorial : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override { start(shown(), sendSpotTutorialSaveAsync()); }

private:
    void turn(int pages);
    void UpdateView();
    Routine<> sendSpotTutorialSaveAsync();

    CustomButton *buttonOK, *buttonPrev, *buttonNext;
    PictureSlot* imagePageGraphic;
    Label* textPage;
    WIDGETS(buttonOK, buttonPrev, buttonNext, imagePageGraphic, textPage)

    int pageNumCurrent = 0, pageNumMax = 0;
    std::optional<data::SD_Tutorial_spot> pagedata;
};

}  // namespace game
