/*
 * Lets a developer pick a character, show her figure and try out her motions. onStart wires the
 * buttons and fills the list of names; create makes the figure on the first press, keeps it for
 * later ones, and starts load, which waits for the skeleton data and then fills the list of
 * motions. Playing, stopping, looping and speed all go through dataManager, on track 0 where a
 * track is named.
 */
#include "devtools/viewer/CharacterUnitTool.h"

#include <algorithm>

#include "base/formats/TextFormat.h"
#include "devtools/viewer/CharacterName.h"
#include "shell/display/CameraManager.h"

namespace game {

void CharacterUnitTool::onStart() {
    using Action = void (CharacterUnitTool::*)();
    const std::pair<CustomButton*, Action> actions[] = {
        {createButton, &CharacterUnitTool::create},
        {playButton, &CharacterUnitTool::AnimationPlayEvent},
        {stopButton, &CharacterUnitTool::StopAnimation},
        {isLoopButton, &CharacterUnitTool::ChangeSettingLoop},
        {addSpeedButton, &CharacterUnitTool::SetAddSpeed},
        {decSpeedButton, &CharacterUnitTool::SetDecSpeed},
    };
    for (auto [button, action] : actions) button->onClick(life(), std::bind_front(action, this));
    changeAnimationButtonDec->onClick(life(), [this] { ChangeAnimationEvent(false); });
    changeAnimationButtonInc->onClick(life(), [this] { ChangeAnimationEvent(true); });
    isLoopButton->setText("FALSE");
    animationTime->setText("0");
    DatrInit();
}

void CharacterUnitTool::onUpdate(const Tick&) {
    if (dataManager)
        animationTime->setText(TextValue(dataManager->GetCurrentAnimationTime(0)).in("F2"));
}

void CharacterUnitTool::DatrInit() {
    std::vector<std::string> names;
    // create() turns the chosen caption back into an id, so a name has to identify its character.
    for (int id : CharacterName::GetKeys()) names.push_back(CharacterName::GetCharacterName(id));
    characterSkeletonDropDown->setOptions(std::move(names));
}

// --- the figure ---

void CharacterUnitTool::create() {
    if (!characterObject) {
        characterObject = &figureTemplate->instantiate(object());
        // In the field's units, whichever camera shows her.
        CameraManager& cameras = CameraManager::Instance();
        // The offset is scaled by the ratio of the two cameras' heights: with 1280 here and 12.8
        // in battle, unit is 100 and she stands at y = -150.
        float unit = cameras.camera->height / cameras.battleCamera->height;
        characterObject->setWorldPosition({0, -1.5f * unit, 0});
    }
    dataManager = characterObject->get<SkeletonDataManager>();
    dataManager->Init();
    dataManager->SetSortingOrder(999);
    // Gives up a load still under way, so that an earlier character's motions and name can't
    // arrive after those of the one chosen last.
    mLoad.clear();
    start(mLoad, load(CharacterName::GetCharacterId(characterSkeletonDropDown->caption())));
}

Routine<> CharacterUnitTool::load(int id) {
    std::string skeleton = CharacterName::charactersName(id);
    characterName->setText("読み込み中…");
    co_await dataManager->SetDataAsset(skeleton, skeleton);
    std::vector<std::string> motions;
    // The motions can be read only once SetDataAsset has finished, hence the wait above.
    for (const auto& motion : dataManager->GetAnimationDatas()) motions.push_back(motion.name);
    animationNameDropDown->setOptions(std::move(motions));

    std::string name = CharacterName::GetCharacterName(id);
    if (!dataManager->figure().data())
        name = formatText("{0}：モデル{1}がありません", {name, skeleton});
    characterName->setText(name);
}

Vec3 CharacterUnitTool::GetPartsPosition(const std::string& boneName, bool isWorldPosition) {
    return dataManager ? dataManager->GetPartsPosition(boneName, isWorldPosition) : Vec3{};
}

// --- her motions ---

void CharacterUnitTool::AnimationPlayEvent() {
    // Only load() lists motions, and it runs after dataManager is set, so a list with entries
    // stands in for a null check here.
    if (animationNameDropDown->options().empty()) return;
    StopAnimation();
    dataManager->Play(0, animationNameDropDown->caption(), dataManager->IsAnimationLoop());
}

void CharacterUnitTool::StopAnimation() {
    if (dataManager) dataManager->Stop(0, 0);
}

void CharacterUnitTool::ChangeAnimationEvent(bool isAdd) {
    auto count = static_cast<int>(animationNameDropDown->options().size());
    if (count == 0) return;
    // Adding count - 1 is a step back that never goes negative: of 5 motions, 0 goes to 4 % 5 = 4,
    // and a step on from 4 gives 5 % 5 = 0. A plain -1 would be held at 0 by setValue.
    int next = animationNameDropDown->value() + (isAdd ? 1 : count - 1);
    animationNameDropDown->setValue(next % count);
    AnimationPlayEvent();
}

void CharacterUnitTool::changeSpeed(float step) {
    if (!dataManager) return;
    // Held from 0, where time stands still, to 3: from 2.95 a step of 0.1 ends at 3, not 3.05.
    float speed = std::clamp(dataManager->GetTimeScale() + step, 0.f, 3.f);
    speedText->setText(TextValue(speed).in("F2"));
    dataManager->ChangeAnimationTimeScale(speed);
}

void CharacterUnitTool::ChangeSettingLoop() {
    if (!dataManager) return;
    dataManager->SetAnimationLoop();
    // Read back from the manager, so the label shows the value that AnimationPlayEvent will pass
    // to Play.
    isLoopButton->setText(dataManager->IsAnimationLoop() ? "TRUE" : "FALSE");
}

}  // namespace game
