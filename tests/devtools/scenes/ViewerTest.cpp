/*
 * Drives the character viewer: a drop-down chooses an entry, a button loads its figure, and
 * further buttons control motion, speed and looping. The fixture enters the scene in its
 * constructor, and the tests compare the labels with the state of the figure itself. Loads take
 * several frames, so a test waits for the name label before it looks at the figure. The last test
 * goes the same way in the whole client, starting from an empty folder.
 */
#include "devtools/scenes/ScenesWorld.h"
#include "devtools/viewer/CharacterName.h"
#include "devtools/viewer/CharacterUnitTool.h"
#include "shell/widgets/PictureSlot.h"

using namespace game;
using testing::HasSubstr;

namespace {

struct Viewer : ScenesWorld {
    Viewer() { enter("CharacterViewerScene"); }
    // Works the widgets directly instead of through the pilot, so two calls in a row start two
    // loads with no frame between them.
    void create(int entry) {
        the<DropDown>("characterSkeletonDropDown").setValue(entry);
        the<Button>("createButton").click();
    }
    // Compares the beginning only, because a message about a missing figure may follow the name.
    void waitForName(const std::string& name) {
        waitFor(name, [&] { return textOf("characterName").starts_with(name); });
    }
    void pressAll() {
        for (const char* button : {"playButton", "stopButton", "changeAnimationButtonDec",
                                   "changeAnimationButtonInc", "addSpeedButton", "isLoopButton"}) {
            pilot.tap(button);
        }
    }
    DropDown& motions() const { return the<DropDown>("animationNameDropDown"); }
    SkeletonDataManager& girl() const { return the<SkeletonDataManager>(); }
};

}  // namespace

TEST(CharacterNames, KnowTwoSetsOfIds) {
    EXPECT_EQ(CharacterName::GetKeys().size(), 94u);
    EXPECT_EQ(CharacterName::GetCharacterId("イカベース(白)"), 11014);
    // An id may be known to one set and not to the other: 10100 has the skin 0100 but no name,
    // 11005 a name but no skin. Lookups that fail give 0, "NO NAME" or an empty text and don't
    // throw.
    EXPECT_EQ(CharacterName::GetCharacterId("?"), 0);
    EXPECT_EQ(CharacterName::GetCharacterName(10100), "NO NAME");
    EXPECT_EQ(CharacterName::GetCharacterID(11031), 118);
    EXPECT_EQ(CharacterName::GetCharacterSkinName(10100), "0100");
    EXPECT_EQ(CharacterName::GetCharacterSkinName(11005), "") << "it only has a name";
}

TEST_F(Viewer, TakesTheNewerOfTwoLoadsAndBearsHavingNoFigure) {
    // There is no figure yet, so the buttons must leave speed and looping as they were.
    pressAll();
    EXPECT_EQ(textOf("speedText"), "1.00");
    EXPECT_EQ(textOf("isLoopButton"), "FALSE");

    create(2);
    create(1);
    waitForName("秋葉原");
    // Gives the older load of entry 2 time to arrive late. It must neither replace the figure nor
    // leave a second one behind.
    pilot.play(1);
    EXPECT_EQ(textOf("characterName"), "秋葉原");
    EXPECT_EQ(girl().figure().skin(), "0001");
    EXPECT_EQ(Engine::get().scene()->findAll<Figure>().size(), 1u);

    // Entry 0 has no figure to load. The previous one and its list of motions must go, and the
    // buttons must bear that state again.
    create(0);
    waitForName("NONE");
    EXPECT_THAT(textOf("characterName"), HasSubstr("0000がありません"));
    EXPECT_FALSE(girl().figure().data());
    EXPECT_TRUE(motions().options().empty());
    pressAll();
}

TEST_F(Viewer, GoesRoundHerMotionsAndKeepsTheLastPose) {
    create(1);
    waitForName("秋葉原");
    // One step back from the first motion leads round to the last.
    pilot.tap("changeAnimationButtonDec");
    const std::string last = motions().options().back();
    EXPECT_EQ(motions().caption(), last);
    // Half a second past the end: without looping, the motion stays current and its time stands
    // still at the finish.
    pilot.play(girl().GetCurrentAnimatioFinishTime(0) + 0.5);
    EXPECT_EQ(girl().GetAnimationName(0), last);
    EXPECT_NEAR(std::stof(textOf("animationTime")), girl().GetCurrentAnimatioFinishTime(0), 0.01);

    pilot.tap("isLoopButton");
    // From the last motion, one step forward leads round to the first, which now loops.
    pilot.tap("changeAnimationButtonInc");
    EXPECT_EQ(textOf("isLoopButton"), "TRUE");
    EXPECT_EQ(girl().GetAnimationName(0), motions().options().front());
    EXPECT_TRUE(girl().figure().current(0)->loops);

    // Each click is a step of 0.1 from 1.00. Nine give 1.90, fifteen more would give 3.40 but stop
    // at 3.00, and 35 steps down stop at 0.00.
    for (auto [button, times, shown] : {std::tuple("addSpeedButton", 9, "1.90"),
                                        {"addSpeedButton", 15, "3.00"},
                                        {"decSpeedButton", 35, "0.00"}}) {
        for (int i = 0; i < times; ++i) the<Button>(button).click();
        EXPECT_EQ(textOf("speedText"), shown);
    }
    EXPECT_EQ(girl().GetTimeScale(), 0);
}

// The whole client on a new device, which has read no version file and holds no bundle.
TEST(FirstStart, TheScenesHaveTheirPicturesAndAFailedDownloadCanBeTriedAgain) {
    TemporaryFolder folder;
    // Has to come before the game is made, or it would not start like a new one.
    world::SampleGame::forgetEarlierGames();
    world::SampleGame city({.folder = folder.path(), .tools = installTools});
    world::SamplePlayer player(city);
    auto waitForText = [&](const char* label, const char* words) {
        player.waitFor(words, [&] {
            // The label may not exist until its scene has loaded, so a missing one means waiting
            // on.
            Object* found = player.find(label);
            return found && found->get<Label>()->text().find(words) != std::string::npos;
        });
    };
    player.play(0.5);
    for (const char* button : {"mPanelMark", "DebugAnimationCheckScene", "TestPlayerScene"})
        player.tap(button);
    player.waitFor("both places", [] {
        std::vector<PictureSlot*> places = Engine::get().scene()->findAll<PictureSlot>();
        return places.size() == 2 && places[0]->image().sprite && places[1]->image().sprite;
    });
    for (const char* button : {"buttonLeave", "WebSocketScene"}) player.tap(button);
    waitForText("TxtLog", "room35に入りました");

    for (const char* button :
         {"buttonLeave", "CharacterViewerScene", "characterSkeletonDropDown", "option2"})
        player.tap(button);
    // A count of 100 keeps downloads failing until the trouble is called off. That happens before
    // Retry is tapped, or the retry would fail as well.
    city.server.next("dropped", world::GameServer::kAnyDownload, 100);
    player.tap("createButton");
    waitForText("characterName", "0002がありません");
    city.server.callOffTroubles();
    player.tap("DialogNetworkError/button_Type2_Retry");
    player.tap("createButton");
    player.waitFor("her figure",
                   [&] { return Engine::get().scene()->find<Figure>()->data() != nullptr; });
}
