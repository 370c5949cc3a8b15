// The tutorial as a new player goes it, from the title on.
#include <gmock/gmock.h>

#include <random>
#include <ranges>

#include "base/settings/SettingSaveData.h"
#include "battle/BattleManager.h"
#include "engine/anim/Tween.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/ui/Label.h"
#include "engine/ui/ReverseMask.h"
#include "play/SampleGame.h"
#include "play/TutorialPilot.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/master/MasterGuidance.h"
#include "records/replies/CharacterRecords.h"
#include "shell/screens/SceneManager.h"
#include "story/tutorial/TutorialCityManager.h"
#include "story/tutorial/TutorialPlaces.h"

using namespace game;
using testing::Contains;
using testing::ElementsAre;
using testing::ElementsAreArray;
using testing::IsEmpty;
using Step = tutorial_sequence_label_DEF;
using Sight = world::TutorialPilot::Sight;

namespace {

// The steps that the client saves on the server, in the order in which they are reached. One test
// expects exactly this list of saves, another breaks off before and after each of them.
constexpr int32_t kSavedLabels[] = {
    Step::HOME1, Step::BATTLE1_1, Step::GACHA, Step::GACHAEND, Step::FORMATION, Step::FORMATIONEND,
    Step::CLAFT, Step::CLAFTEND,  Step::EQUIP, Step::EQUIPEND, Step::MISSION,   Step::END};
constexpr int32_t kNewGirl = 10003, kHerHeart = 11003;
constexpr Vec2 kDraws{1720, 202};  // the button for ten

// A base is constructed before the members of the derived class, so earlier games are forgotten
// before Road creates its own. This matters because the managers reached through Instance()
// outlast a single test.
struct FreshProcess {
    FreshProcess() { world::SampleGame::forgetEarlierGames(); }
};

struct Road : testing::Test, FreshProcess {
    // The server is told first, so that the login already finds an account that has to go through
    // the tutorial.
    void begin() {
        server.skipTutorials(false);
        player.logIn();
    }
    // Labels are fixed in the code, ids come from the master data. The director and the server
    // count in ids, so every comparison goes through here.
    int32_t idOf(int32_t label) const { return pool.getTutorialSequenceByLabel(label); }
    void playTo(int32_t label) {
        pilot.playUntil([&] { return director.tutorialSequence == idOf(label); });
    }
    void playToSight(const char* name) {
        pilot.playUntil([&] { return player.find(name); });
    }
    // Goes by way of the title, where no tutorial may be active, and logs in again; what follows
    // is therefore resumed from the step the server has saved.
    void restart() {
        SceneManager::Instance().ReturnToTitle();
        player.reachTitle();
        EXPECT_FALSE(director.isTutorial());
        player.logIn();
    }
    void acceptError() { player.tap("DialogNetworkError/button_Type1_OK"); }
    // Logs in first, so the values come from the server's answer and not from what the client
    // remembers of the way.
    void expectAllThatTheRoadGives() {
        player.logIn();
        EXPECT_FALSE(director.isTutorial());
        EXPECT_EQ(pool.getPlayerName(), world::TutorialPilot::kName);
        EXPECT_EQ(pool.getPlayerLevel(), 1);
        EXPECT_EQ(pool.getRoomVessamorDataList().size(), 4u);
        EXPECT_EQ(pool.getItemHaveNum(kHerHeart), 40);
        // Guards the dereference in the next line. A failure leaves only this function, and the
        // calling test goes on.
        ASSERT_TRUE(pool.getAgentrecData(kNewGirl));
        EXPECT_THAT(pool.getAgentrecData(kNewGirl)->join_team_ids, testing::Not(IsEmpty()));
        // One girl wearing something in the third place is enough, as the equipment lesson does
        // not fix here who that is.
        EXPECT_TRUE(std::ranges::any_of(pool.getRoomVessamorDataList(), [](const auto& girl) {
            return !girl->equip_ids.at(2).empty();
        }));
    }

    // The order of these members matters: the game needs the folder's path, the player the game
    // and the pilot the player. Destruction runs backwards, so the folder outlasts the game that
    // uses it. The references below point into the game.
    TemporaryFolder folder;
    world::SampleGame game{{.folder = folder.path()}};
    world::SamplePlayer player{game};
    world::TutorialPilot pilot{player};
    world::GameServer& server = game.server;
    DataPoolManager& pool = game.client.pool;
    TutorialCityManager& director = TutorialCityManager::Instance();
};

TEST_F(Road, LeadsFromTheTitleToANormalGame) {
    std::vector<int> saved;
    // Notes the step of each save and returns the server's answer unchanged, so listening does not
    // alter the course.
    server.rewrite("city/tutorialstep", [&](const auto& arguments, std::string result) {
        saved.push_back(std::stoi(*arguments.at(0)));
        return result;
    });
    SettingSaveData::SaveCraftFilter(0);  // another player's
    std::set<std::string> messages;
    std::vector<Rect> holes;
    pilot.onSight = [&](Sight sight) {
        if (sight == Sight::Message) {
            messages.insert(player.find("ScreenTutorial/text_Message")->get<Label>()->text());
            // Nothing can be touched through a cut-out meanwhile.
            Vec2 hole = player.find("imageMask")->get<ReverseMask>()->holePlace().center();
            // The cut-out's place is measured from the middle of the screen; adding half of 1920
            // by 1080 turns it into a pixel, so (0, 0) becomes (960, 540).
            auto* touched = game.client.app.ui.touches.targetAt(hole + Vec2{960, 540});
            EXPECT_TRUE(!touched || !player.find("imageEffect") ||
                        touched->object().name == "btn_MessageNext");
        }
        if (sight == Sight::Message || sight == Sight::CutOut)
            holes.push_back(player.find("imageMask")->get<ReverseMask>()->holePlace());
    };
    begin();
    // Counted after the login, so that only bundles fetched during the tutorial itself are
    // reported below.
    size_t downloads = server.downloaded().size();
    // Stops at the twelfth save. The comparison that follows then checks both the steps and their
    // order.
    pilot.playUntil([&] { return saved.size() == std::size(kSavedLabels); });

    std::vector<int> steps;
    for (int32_t label : kSavedLabels) steps.push_back(idOf(label));
    EXPECT_EQ(saved, steps);
    auto downloaded = server.downloaded();
    // Skips what had been fetched before: with 5 bundles then and 7 now, the last 2 are each
    // reported as a failure.
    for (const std::string& bundle : downloaded | std::views::drop(downloads))
        ADD_FAILURE() << "fetched on the way: " << bundle;
    for (int32_t label = Step::START; label <= Step::BATTLE1_8; ++label) {
        const auto* row = pool.getTutorialSequenceDataByLabel(label);
        // The labels are not without gaps, so numbers that have no row are passed over.
        if (!row) continue;
        for (const std::string& message : row->message) EXPECT_THAT(messages, Contains(message));
    }
    using namespace places;
    for (const TutorialPlace& place :
         {kMenu, kMenuUnderCamp, kFooterHome, kFooterQuest, kFooterCamp, kHomeCraft, kHomeMissions,
          kCampFormation, kCampHome, kCampSlot, kRecommend, kCloseFormation, kYes, kFirstBuilding,
          kMaterial, kCloseResult}) {
        // Starts far too large, so a place for which no cut-out of exactly its size was seen fails
        // by itself.
        float least = 1e6;
        for (const Rect& hole : holes) {
            Vec2 off = hole.center() - place.position;
            if (hole.size() == place.size) least = std::min(least, std::hypot(off.x, off.y));
        }
        // The nearest cut-out may be off by rounding only: a shift of (0.3, 0.4) is 0.5 and
        // passes, (0.5, 0.5) is about 0.71 and fails.
        EXPECT_LT(least, 0.6f) << place.widget;
    }

    expectAllThatTheRoadGives();
    EXPECT_TRUE(pool.isNormalLoginBonusOpen());
    player.comeHome();
    player.waitFor("the live", [] {
        return BattleManager::Instance().BattleState == BattleManager::State::Battle;
    });
}

TEST_F(Road, GoesOnAfterACutBeforeAndAfterEverySave) {
    begin();
    player.waitFor(ScreenName::Adventure);
    int64_t prisms = pool.getRealMoneyCoin();
    for (int32_t label : kSavedLabels) {
        SCOPED_TRACE(label);
        // Spoils the answer to the next save. She accepts the error, logs in and has to reach the
        // same step once more; restart() then cuts her off again just after the save went through.
        server.next("ok", "city/tutorialstep");
        playToSight(ScreenName::DialogNetworkError);
        acceptError();
        player.logIn();
        playTo(label);
        // After the last step there is nothing left to resume, and the final check logs in by
        // itself.
        if (label == Step::END) break;
        restart();
        // The balance stays as it was until MISSION adds 50. Each step is repeated after a
        // failure, so this also shows that the repetition pays nothing twice.
        EXPECT_EQ(pool.getRealMoneyCoin(), prisms + (label == Step::MISSION ? 50 : 0));
    }
    expectAllThatTheRoadGives();
}

TEST_F(Road, ACallThatFailsLeavesAWayOn) {
    // What accepting the error leads to: back to the title, to a screen left by the skip button,
    // or straight on with the lesson.
    enum Then { Title, SkipButton, GoesOn };
    const std::pair<const char*, Then> failures[] = {{"battle/tutorial", Title},
                                                     {"home/info", Title},
                                                     {"gacha/current", SkipButton},
                                                     {"gacha/lot_gacha", Title},
                                                     {"agent/bind_pieces", GoesOn},
                                                     {"agent/inventry", Title},
                                                     {"agent/teams", SkipButton},
                                                     {"agent/suggest", SkipButton},
                                                     {"molding/molding_equips", SkipButton},
                                                     {"molding/molding", GoesOn},
                                                     {"agent/attach", SkipButton}};
    // This call comes so early that its failure has to be arranged before the login; the loop
    // therefore leaves the first entry out.
    server.next("ok", failures[0].first);
    begin();
    for (auto [method, then] : failures) {
        SCOPED_TRACE(method);
        // The comparison needs a std::string, as two literals would be compared by address. The
        // failure is set only after reaching BATTLE1_2, so that it meets the call made on
        // resuming.
        if (method == std::string("home/info")) {  // that of a resumption
            playTo(Step::BATTLE1_2);
            server.next("ok", method);
            restart();
        } else if (method != failures[0].first) {
            server.next("ok", method);
        }
        playToSight(ScreenName::DialogNetworkError);
        acceptError();
        if (then == Title) {
            player.logIn();
        } else if (then == SkipButton) {
            player.tap("btn_Skip");
            // She declines to skip, so the tutorial is not given up, and the restart brings her
            // back to the lesson that failed.
            player.tap("button_Type4_No");
            restart();
        }
    }
    playTo(Step::END);
    expectAllThatTheRoadGives();
}

TEST_F(Road, ALostLineLeadsBackToIt) {
    begin();
    for (const char* method : {"gacha/current", "agent/teams", "molding/molding_equips"}) {
        SCOPED_TRACE(method);
        // Unlike the failures above, a lost connection offers a button to the title; after the
        // login the same lesson must be found again.
        server.next("dropped", method);
        playToSight(ScreenName::DialogNetworkError);
        player.tap("DialogNetworkError/button_Type4_ToTitle");
        player.logIn();
    }
    playTo(Step::END);
}

TEST_F(Road, TapsAtRandomDoNotLeadHerAstray) {
    // A fixed seed gives the same taps in every run, so a failure can be repeated.
    std::mt19937 random(23);
    begin();
    player.waitFor(ScreenName::Adventure);
    pilot.playUntil([&] {
        // Braces evaluate from left to right, so x is always drawn before y.
        Vec2 pixel{static_cast<float>(random() % 1920), static_cast<float>(random() % 1080)};
        auto* target = game.client.app.ui.touches.targetAt(pixel);
        // The tap is made inside the condition, between the pilot's own moves. The skip button is
        // spared, because skipping would end the road being tested.
        if (target && target->object().name != "btn_Skip") player.tapAt(pixel);
        return director.tutorialSequence == idOf(Step::END);
    });
    expectAllThatTheRoadGives();
}

// It would lie below the overlay, out of reach.
TEST_F(Road, AQuickTapBetweenTheDrawAndTheNextLessonOpensNothing) {
    server.play("first_draw");  // for whom no show lies between them
    begin();
    pilot.playUntil([&] {
        return director.isTutorialGachaEnd() && player.find("ScreenPerformancePiece/buttonOutView");
    });
    player.tap("ScreenPerformancePiece/buttonOutView");
    // True once a touch at this place would reach the tenfold draw itself, with nothing lying over
    // it.
    auto isFree = [&] {
        auto* target = game.client.app.ui.touches.targetAt(kDraws);
        return target && target->object().name == "mButtonGacha_x10";
    };
    player.waitFor("the page", isFree);
    // No frame is played between the two events, so the tutorial has no chance to cover the button
    // between press and release.
    for (auto kind : {PointerEvent::Down, PointerEvent::Up}) {  // both in one frame of a slow phone
        game.client.app.platform.pointer.raise({kind, 1, kDraws});
    }
    player.play(3);
    // The tap must not have opened the draw's dialog; the next lesson's message has to be there
    // instead.
    EXPECT_FALSE(player.find("DialogMultipurpose"));
    EXPECT_TRUE(player.find("ScreenTutorial/imageMessage"));
}

TEST_F(Road, SkippingGivesWhatIsDueAndLeavesNothingPaused) {
    begin();
    playTo(Step::HOME1);
    playToSight(ScreenName::Adventure);
    pilot.playUntil([&] { return !player.find(ScreenName::Adventure); });
    EXPECT_EQ(player.find("imageMask")->get<ReverseMask>()->color.a, 0);  // she sees her town
    playTo(Step::BATTLE1_2);
    playToSight("btn_Skip");
    player.tap("btn_Skip");
    // A declined skip must let the battle run on to the next step.
    player.tap("button_Type4_No");
    playTo(Step::BATTLE1_3);

    playToSight("btn_Skip");
    float scene = 0;
    Bag bag;
    // This tween is a witness for time running: it needs 0.3 seconds, so after 0.5 it stands at 1
    // unless something is still paused.
    play(bag, tween<float>(0, 1, 0.3, [&](float value) { scene = value; }));
    // The first attempt to skip fails at its save, which must leave the tutorial usable for the
    // second attempt.
    server.next("ok", "city/tutorialstep");
    player.tap("btn_Skip");
    player.tap("button_Type4_Yes");
    acceptError();
    player.play(0.5);
    EXPECT_EQ(scene, 1);

    int64_t prisms = pool.getRealMoneyCoin();
    player.tap("btn_Skip");
    player.tap("button_Type4_Yes");
    // A skip ends on an id beyond that of END, which tells it from a tutorial played to its end.
    player.waitFor("the skip", [&] { return director.tutorialSequence > idOf(Step::END); });
    EXPECT_EQ(pool.getItemHaveNum(kHerHeart), 40);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms + 50);
    player.reachTitle();
    EXPECT_EQ(SettingSaveData::LoadTutorialFinished(), 1);
    // Otherwise unread spot pages would come up on the way home and stand before the level-up.
    world::readAllSpotPages();
    player.logIn();
    player.comeHome();
    player.waitFor(ScreenName::LevelUp);
}

TEST_F(Road, TheBattlesBearARestartAndRowsThatLackSomething) {
    begin();
    playTo(Step::BATTLE1_1);
    // Without a story, and with a row that lacks speakers and names no cut-out that there is.
    auto rowOf = [&](int32_t label) {
        // The rows are handed out as const, but the test has to take things from them in the very
        // master data the client reads.
        return const_cast<data::SD_Tutorial_sequence*>(pool.getTutorialSequenceDataByLabel(label));
    };
    restart();
    player.waitFor("ScreenTutorial/imageMessageNext");
    EXPECT_EQ(player.find("ScreenTutorial/text_Message")->get<Label>()->text(),
              rowOf(Step::BATTLE1_1)->message.at(0));
    // Three gaps at once: no closing story, no speakers for the messages, and a focus for which
    // there is no cut-out. The road must still lead on to the draw.
    rowOf(Step::BATTLE1END)->adventure_id.clear();
    rowOf(Step::BATTLE1_2)->message_vessamor_id.clear();
    rowOf(Step::BATTLE1_2)->focus_id = 5;
    std::vector<std::string> battles;
    server.rewrite("battle/tutorial", [&](const auto& arguments, std::string result) {
        battles.push_back(*arguments.at(0));
        return result;
    });
    playTo(Step::GACHA);
    // Counted from after the restart: up to the draw, battle 1 is asked for exactly once.
    EXPECT_THAT(battles, ElementsAre("1"));
}

}  // namespace
