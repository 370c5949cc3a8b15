#pragma once

#include "shell/SingletonComponent.h"

namespace game {

// Leads a new player through the first steps. For now there is no tutorial: every player has finished
// it.
class TutorialCityManager : public SingletonComponent<TutorialCityManager> {
public:
    bool isTutorial() const { return false; }
    void SetTutorialStart() {}     // the player has just begun
    void SetTutorialContinue() {}  // or has been here before
    // Starts the scenario that a player at the beginning sees before the main scene.
    void StartFirstScenario() {}
    // Sends the home call and goes on from where the player stands; false if home comes next anyway.
    bool ContinueAfterHomeInfo() { return false; }
    void UpdateSequenceID() {}  // goes on to where the server says that the player is
    bool isTutorialNewGameStart() const { return false; }
    bool isTutorialClaft() const { return false; }
    bool isTutorialMission() const { return false; }
    bool isBattleStart() const { return true; }
    bool isTutorialBattle() const { return false; }
    bool isTutorialGachaEnd() const { return false; }
    bool isFooterMenuOff = false;  // the footer stays closed
    void TutorialReady_Home() {}
    void TutorialStart_Home() {}
    // What these buttons open, unless the tutorial waits for them.
    void TutorialCheck_FooterOpen() {}
    void TutorialCheck_HomeOpen();
    void TutorialCheck_QuestOpen();
    void TutorialCheck_JineiOpen();
    void TutorialCheck_ClaftOpen();
    void TutorialReady_HenseiConfirm() {}
    void TutorialStart_HenseiConfirm() {}
};

}  // namespace game
