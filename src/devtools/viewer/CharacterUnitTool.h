/*
 * Declares the viewer component, its widgets and the state that fills in as it is used. The widget
 * pointers are named again in WIDGETS, so one that is added or renamed has to change in both
 * places. The figure and its manager are empty until create() has run.
 */
#pragma once

#include <string>

#include "battle_view/actors/SkeletonDataManager.h"
#include "devtools/widgets/DropDown.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"

namespace game {

// Shows any character's figure and plays her motions. Until there is a figure, and a motion to
// play, its buttons do nothing.
class CharacterUnitTool : public Component {
public:
    // Has to be set before create(), and its instance must carry a SkeletonDataManager, which is
    // used there unchecked.
    TemplatePtr figureTemplate;

    void DatrInit();
    void AnimationPlayEvent();
    void StopAnimation();
    void ChangeAnimationEvent(bool isAdd);  // goes round
    void SetAddSpeed() { changeSpeed(0.1f); }
    void SetDecSpeed() { changeSpeed(-0.1f); }
    void ChangeSettingLoop();
    Vec3 GetPartsPosition(const std::string& boneName, bool isWorldPosition);

    void onStart() override;
    void onUpdate(const Tick&) override;

private:
    void create();
    Routine<> load(int id);
    void changeSpeed(float step);

    CustomButton *createButton, *changeAnimationButtonDec, *changeAnimationButtonInc;
    CustomButton *playButton, *stopButton, *isLoopButton, *addSpeedButton, *decSpeedButton;
    DropDown *characterSkeletonDropDown, *animationNameDropDown;
    Label *speedText, *animationTime, *characterName;
    WIDGETS(createButton, changeAnimationButtonDec, changeAnimationButtonInc, playButton,
            stopButton, isLoopButton, addSpeedButton, decSpeedButton, characterSkeletonDropDown,
            animationNameDropDown, speedText, animationTime, characterName)
    Ref<Object> characterObject;
    // Null until the first create(); the playback methods test it first.
    Ref<SkeletonDataManager> dataManager;
    // Holds the running load() alone, so it can be ended without ending the click handlers in
    // life().
    Bag mLoad;
};

}  // namespace game
