#pragma once

#include <cstdint>

#include "battle/BattleManager.h"
#include "world/life/Newcomer.h"

namespace world {

// What she does again and again. Each finds its own way from wherever she is.
class Habits : public Newcomer {
public:
    using Newcomer::Newcomer;
    static constexpr const char *kYes = "DialogMultipurpose/button_Type4_Yes",
                                *kOk = "DialogMultipurpose/button_Type1_OK";

    void passTheTitle();
    void playTheTutorial();
    void comeBackAfter(std::chrono::hours time);
    void logInAgain();  // as she is told to on a new day

    static const game::BattleManager& live() { return game::BattleManager::Instance(); }
    void bookTheBoss();
    bool seeTheBossThrough();  // true: she has come to the next stage
    bool challengeTheBoss();
    void takeTheBulletLive();
    void danceAgainstARival();
    void danceAtTheRaid();

    void joinTheBeginnersGuild();
    void collectRewards();                 // of the missions, and the presents
    void beginToDraw(const char* button);  // until the capsules are open
    void draw(const char* button);
    void buyAtTheBazaar();  // the first thing that she can afford
    void meltSpareBuildings();
    void lookAfterTheGirls();

    size_t girls() const;

private:
    void goToTheLive();
    void formTheTeams();
    void fitOut(const char* mode, const char* withTheBest);
    void train();
    void leaveTheTraining();
};

}  // namespace world
