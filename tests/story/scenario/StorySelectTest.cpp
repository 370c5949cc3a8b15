/*
 * Drives the story select screen of a client that has logged in to the sample server as "reader".
 * One test goes from the chapters to a scene that is played, the other from a girl's page back to
 * the girls and then to a second visit. show() opens the screen, ChapterSelectEvent picks a
 * chapter or a girl, and lines() and tab() read the result from the widgets. Rows are changed in
 * place in the client's pool, and where the screen is already open poolChanged() has to follow.
 */
#include "characters/detail/ArgumentDialogVessamorDetailParam.h"
#include "pool/PoolFixture.h"
#include "records/master/MasterData.h"
#include "records/replies/QuestRecords.h"
#include "story/scenario/ScreenStorySelect.h"
#include "story/scenario/StoryWorld.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

struct StorySelect : StoryWorld {
    StorySelect() {
        server->play("reader");
        logIn();
        result(call(NetworkManager::callGetStageList));
        addScreen<ScreenBase>(ScreenName::Etc, "<Screen/>");
    }
    void show(std::any argument = {}) {
        screens.ChangeScreen(ScreenName::StorySelect, std::move(argument));
        waitFor(ScreenName::StorySelect);
        pilot.play(0.3);
    }
    // Gives one string for each cell, in list order: the title of an open scene, or else the
    // message that says why it is locked.
    std::vector<std::string> lines() {
        std::vector<std::string> all;
        for (const auto& cell :
             pilot.find("listScriptMainScenario")->get<StorySelectListScript>()->cellData)
            all.push_back(cell.openedFlag ? cell.TitleName : cell.LockMessage);
        return all;
    }
    int tab() { return pilot.find("mode1ToggleGroup")->get<CustomToggleGroup>()->GetToggleOn(); }
    auto& scenarios() { return const_cast<data::SD_root&>(pool.getSDPoolAll()).scenario; }
};

TEST_F(StorySelect, ListsWhatIsOpenSaysWhyTheRestIsntAndPlaysIt) {
    writeScenario(folder, "short", "CityBgm | SONG\n「むかしむかし」");
    // Each row now names the one-page scenario just written, so whichever scene is tapped, the
    // same text and music follow.
    for (auto& row : scenarios()) row.adventure_id = "short";
    show();
    EXPECT_EQ(lines().size(), 7u);
    publish(ChapterSelectEvent{7});
    EXPECT_EQ(textOf("text_ScenarioSelectTitle"), "第7章　こなゆきの手紙");
    // The name is taken from the master row, so the expected lock message follows the data and is
    // not spelled out twice.
    std::string stage = pool.masterRow<&data::SD_root::map>(60705)->name;
    EXPECT_THAT(lines(), ElementsAre("宛名のない手紙", stage + "のボス戦に勝つと読めます"));
    pilot.play(0.5);
    picture("select_chapter");
    // A tap on the locked cell must start nothing, so the player screen is still disabled half a
    // second later.
    pilot.tap("image_LockBack");
    pilot.play(0.5);
    EXPECT_TRUE(isOver());

    pilot.tap("image_MainBack");
    EXPECT_EQ(page(), "むかしむかし");
    // The scenario has a single page, so one turn ends it and the music passes from 17 to 12.
    waitFor("its music", [] { return music() == 17; });
    turn();
    waitFor("the music of home", [] { return music() == 12; });
    EXPECT_EQ(lines().size(), 2u);
    EXPECT_THAT(complaints, IsEmpty());

    // Her girls beat the boss meanwhile.
    const_cast<data::info_stage_list*>(pool.getStageData(60705))->boss_cleared = 1;
    // The stage record was written directly, which nobody notices by itself; this call tells the
    // open screen to build its lines again.
    pool.poolChanged();
    pilot.play(0.2);
    EXPECT_THAT(lines().back(), Not(HasSubstr(stage)));

    // The list stays where she has scrolled it when other scenes are open.
    screens.GetScreenBase(ScreenName::StorySelect)->OnBackKey();
    auto& place = pilot.find("listScriptMainScenario")->get<StorySelectListScript>()->Controller();
    place.ResetCurrentScrollPosition(2);
    // Locking the stage again makes the list's content really change, so the refresh has something
    // to do while the position must stay at 2.
    const_cast<data::info_stage_list*>(pool.getStageData(60705))->boss_cleared = 0;
    pool.poolChanged();
    pilot.play(0.2);
    EXPECT_EQ(place.currentScrollPosition(), 2);
}

TEST_F(StorySelect, OpensOnAGirlLeadsBackStepByStepAndComesAgainWithItsFirstTab) {
    addScreen<ScreenBase>(ScreenName::DialogVessamorDetail, "<Screen/>");
    // The argument selects tab 1 and girl 10002, whose id must come back in the argument of the
    // detail dialog below.
    show(ScreenStorySelectInitParam{1, 10002});
    EXPECT_EQ(tab(), 1);
    EXPECT_EQ(lines().at(3), "覚醒3で読めます");
    picture("select_girl");
    pilot.tap("btn_ScenarioSelectTitleBackChara");
    waitFor(ScreenName::DialogVessamorDetail);
    std::any asked = screens.GetScreenBase(ScreenName::DialogVessamorDetail)->Argument;
    // any_cast throws on another type, so this checks the kind of argument as well as the id.
    EXPECT_EQ(std::any_cast<ArgumentDialogVessamorDetailParam>(asked).vessamorId, 10002);
    screens.RemoveScreen(ScreenName::DialogVessamorDetail);

    screens.OnBackKey();
    pilot.play(0.5);
    picture("select_girls");
    // The same event that chose chapter 7 on the first tab chooses a girl by her id on this one.
    publish(ChapterSelectEvent{10006});
    EXPECT_THAT(lines(), ElementsAre("神楽あかねとの出会い"));

    // Under the live it stays loaded.
    screens.RemoveParts(ScreenName::StorySelect);
    screens.SetLastScreen(nullptr);
    // An argument of a foreign type must not throw; the screen falls back to tab 0 and its main
    // title.
    show("no such argument");
    EXPECT_EQ(tab(), 0);
    EXPECT_EQ(textOf("text_ScenarioSelectTitle"), "メインストーリー");
    EXPECT_FALSE(shows("btn_ScenarioSelectTitleBackChara"));
    publish(ChapterSelectEvent{99});
    EXPECT_TRUE(shows("noScenes"));
    picture("select_nothing");
    // The first tap leaves the empty chapter, the second the screen itself, which uncovers the Etc
    // screen added by the fixture.
    pilot.tap("btn_Back");
    pilot.tap("btn_Back");
    waitFor(ScreenName::Etc);
}

}  // namespace
