#pragma once

#include <string>
#include <vector>

#include "base/SingletonComponent.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// One step of the button guide.
struct TutorialSetting {
    std::string screenid;
    bool isfooterbutton = false;  // the button lies in the footer rather than in that screen
    std::string buttonname;
    float alpha = 0, rotationz = 0;  // of the pointer
};
struct TutorialSettings {
    std::vector<TutorialSetting> settings;
};

// What a pointer would show.
struct TutorialParams {
    bool viewcursor = false;
    Vec3 position;  // of the button, in the world
    float rotationz = 0, alpha = 0;
    int isupdate = 0;  // rises with every change
};

// A plain guide beside the new player's tutorial: screen by screen, it lifts one button above the
// tutorial's layer until that is tapped.
class TutorialManager : public SingletonComponent<TutorialManager> {
public:
    bool isTutorial = false;
    TutorialSettings data;
    size_t tidx = 0;  // of the next setting
    TutorialParams tutorialparams;

    void SetTutorialMode();
    void CheckTutorial(ScreenBase& screenbase);  // it has been shown
    Routine<> UpdateTutorialButton(size_t idx, Ref<Button> tutorialbutton);
    void Finish();
};

}  // namespace game
