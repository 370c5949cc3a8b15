#include "base/Connected.h"
#include "battle/loop/LoopWorld.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "shell/dialogs/Ask.h"
#include "shell/display/CameraManager.h"
#include "story/tutorial/TutorialCityManager.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;
using Step = tutorial_sequence_label_DEF;

namespace {

// Goes through the steps of the master data, and takes a second for each message.
struct Director : TutorialCityManager {
    // Labels and steps are different numbers, and tutorialSequence holds a step. A label has to
    // pass through here before the two are compared.
    static int32_t stepOf(int32_t label) {
        return DataPoolManager::GetInstance().getTutorialSequenceByLabel(label);
    }
    bool isTutorial() const override { return true; }
    bool isBattleStart() const override { return false; }
    bool isTutorialBattle() const override { return true; }
    bool isBeforeTutorialNormalBattle() const override {
        return tutorialSequence < stepOf(Step::BATTLE1END);
    }
    // An exact match, so it ends with the message given at that step: 70 becomes 71.
    bool isTutorialNormalBattleEnd() const override {
        return tutorialSequence == stepOf(Step::BATTLE1END);
    }
    Routine<> TutorialStartBattleMessage(int32_t phase) override {
        // Noted before the wait, so that play() can take its picture while the message stands. The
        // step moves on only after the second has passed.
        said.push_back(text(tutorialSequence, ":", phase));
        BattleManager::Instance().TweenPauseAll();
        co_await seconds(1);
        ++tutorialSequence;
    }
    Routine<> TutorialFocusBossBattleButton() override {
        said.push_back("boss button");
        co_return;
    }
    void UpdateSequenceIDDirectByLabel(int32_t label) override { tutorialSequence = stepOf(label); }
    void AdventureStartBySequenceLabel(int32_t label) override {
        said.push_back(text("story ", label));
    }

    std::vector<std::string> said;
};

struct TutorialBattles : LoopWorld {
    TutorialBattles() {
        // The object is fetched first, because Instance() can't be asked for it once the manager
        // is destroyed. The frame in between lets the old manager go before the Director is added.
        Object& managers = TutorialCityManager::Instance().object();
        TutorialCityManager::Instance().destroy();
        pilot.play(0.1);
        director = &managers.add<Director>();
        Connected<TutorialGuide>::connect(bag, *director);
        Connected<TutorialProgress>::connect(bag, *director);
        director->UpdateSequenceIDDirectByLabel(Step::BATTLE1_1);
    }
    void enterQuest() {
        SceneManager::Instance().SetScene(SceneName::MAIN);
        waitFor(ScreenName::CityHome);
        watch();
    }
    // Plays it to its end, with a picture at each of the director's messages.
    void play(Routine<> routine, const std::string& pictures = "") {
        auto run = start(bag, std::move(routine));
        // `said` is the count before the awaited message, so pictures are numbered from 0 when
        // nothing has been said yet. The end of the routine also wakes the loop and gives a last
        // picture.
        for (size_t said = director->said.size(); !run->isDone(); said = director->said.size()) {
            // Network failures on the way are closed and counted in `messages`.
            putUpWith("the director",
                      [&] { return run->isDone() || director->said.size() > said; });
            if (!pictures.empty()) picture(text(pictures, said));
        }
        EXPECT_TRUE(run->result());
    }

    Director* director;
};

TEST_F(TutorialBattles, BothPlayThroughInFullView) {
    enterQuest();
    play(battle.BattleTutorialStart(), "tutorial_");
    // Each entry is the step and the phase of the record it interrupts: "50:18" is step 50 at
    // phase 18.
    EXPECT_THAT(director->said, ElementsAre("50:18", "51:2", "52:4", "53:7", "54:7", "55:9", "56:9",
                                            "boss button"));
    EXPECT_EQ(hud().GetCurrentHp(BattleCommon::OTHER), 0);
    EXPECT_EQ(textOf("commonText"), "チュートリアル");
    EXPECT_EQ(menu().bossChallenge(), BattleMenu::BossChallenge::Possible);
    EXPECT_THAT(litArrows(), testing::Each(1));

    director->said.clear();
    director->UpdateSequenceIDDirectByLabel(Step::BATTLE1END);
    play(battle.PlayTutorialFade());
    pilot.play(1);
    EXPECT_TRUE(isCurtainDrawn());
    // Started without being awaited, so that the curtain can be looked at while the fight goes on.
    auto boss = start(bag, battle.TutorialBossBattlePlay());
    waitFor("the boss", [&] { return !director->said.empty(); });
    pilot.play(9);
    EXPECT_FALSE(isCurtainDrawn());
    EXPECT_EQ(menu().bossChallenge(), BattleMenu::BossChallenge::Reserved);
    picture("tutorial_boss");
    waitFor("her end", [&] { return boss->isDone(); }, kLongestLive);
    EXPECT_THAT(director->said, ElementsAre("70:1", "story 7"));
    EXPECT_FALSE(CameraManager::Instance().isBattleCamera());
    // One call for each battle; the argument tells the first from the boss.
    EXPECT_THAT(sent, ElementsAre("battle/tutorial 0", "battle/tutorial 1"));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(TutorialBattles, TheFirstWaitsForRecordsAndQuestionsAndEndsAtTheTitle) {
    // Neither of the first two answers will do: each brings a failure that play() puts away, hence
    // the two messages below.
    server->next("ok", "battle/tutorial", 2);
    answer("battle/tutorial", [](boost::json::object& result) {
        // All go in behind the first record, which stays in its place. They must add nothing to
        // the eight entries of an undisturbed run.
        boost::json::array& records = recordIn(result, "start").at("process").as_array();
        for (const char* damaged : {R"({"phase": 0})", R"({"phase": 12})", R"({"phase": 7})"})
            records.insert(records.begin() + 1, boost::json::parse(damaged));
    });
    SceneManager::Instance().SetScene(SceneName::MAIN);
    play(battle.BattleTutorialStart());
    EXPECT_EQ(messages, 2);
    EXPECT_EQ(director->said.size(), 8u);
    EXPECT_EQ(hud().GetCurrentHp(BattleCommon::OTHER), 0);

    // A question holds it.
    director->UpdateSequenceIDDirectByLabel(Step::BATTLE1_1);
    director->said.clear();
    play(battle.IntermediateBattleTutorial());
    start(bag, ask("DIALOG_SCENEFAILED"));
    play(battle.StartTutorialBattle());
    // Time enough for more messages, yet the open question keeps it at the first.
    pilot.play(10);
    EXPECT_THAT(director->said, ElementsAre("50:18"));
    screens.RemoveScreen(ScreenName::DialogMultipurpose);
    waitFor("the crowd", [&] { return director->said.size() == 2; }, 20);

    // What the director has started lasts longer than the field.
    director->UpdateSequenceIDDirectByLabel(Step::BATTLE1_1);
    director->said.clear();
    start(bag, battle.BattleTutorialStart());
    SceneManager::Instance().ReturnToTitle();
    waitFor(ScreenName::Initialize);
    // At the title there is no field to play on, so the new routine has to wait: it neither speaks
    // nor ends.
    auto next = start(bag, battle.IntermediateBattleTutorial());
    pilot.play(5);
    EXPECT_THAT(director->said, IsEmpty());
    EXPECT_FALSE(next->isDone());
}

}  // namespace
