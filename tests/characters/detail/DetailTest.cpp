/*
 * Drives the detail dialog, the status dialog, the picture book and the ranking by taps, and
 * compares many of the shown texts with values computed from the pool. The base fixture has
 * already logged in when a test body starts, so the pool is filled before the first dialog opens.
 * Server behaviour is bent before the tap or opening that sends the request, and replies injected
 * into the pool show whether open dialogs follow a change.
 */
#include "base/formats/TextFormat.h"
#include "characters/book/DialogVessamorPictureBook.h"
#include "characters/book/RankingContentListScript.h"
#include "characters/detail/DialogVessamorDetail.h"
#include "characters/training/GrowingWorld.h"
#include "pool/PoolFixture.h"
#include "story/scenario/ScreenStorySelect.h"

using namespace game;

namespace {

constexpr const char* kDetail = ScreenName::DialogVessamorDetail;
constexpr const char* kBook = ScreenName::DialogVessamorPictureBook;

struct Detail : GrowingWorld {
    // The dialog takes the numeric id, while the status lookups use the string form: 10001 and
    // "a10001" are the same girl.
    void openOn(int32_t dataId) { open(kDetail, ArgumentDialogVessamorDetailParam::of(dataId)); }
    // One result serves two checks: its size counts the skill cells and its values tell low cells
    // from high ones. The parent object is dereferenced at once, so a dialog that has it must be
    // open.
    std::vector<float> skillHeights() {
        std::vector<float> heights;
        for (auto* cell : pilot.find("mParentSkillObject")->findAll<VessamorSkillCell>())
            heights.push_back(cell->object().size().y);
        return heights;
    }
};

TEST_F(Detail, ShowsHerOwnValuesSkillsAndVoices) {
    openOn(10001);
    EXPECT_EQ(textOf("mTextValue"), withCommas(pool.getVessamorStatus(girl("a10001"))->gdp));
    EXPECT_EQ(textOf("mTextTotalValue"), withCommas(pool.getVessamorTotalStatus("a10001")->gdp));
    // The text gives the pieces still lacking, so the held amount of item 11001 is taken off the
    // need.
    EXPECT_EQ(textOf("mTextAwakeValue"),
              std::to_string(pool.GetAgentNextPieceNum(10001) - pool.getItemHaveNum(11001)));
    pilot.tap("mButtonSkill");
    EXPECT_THAT(skillHeights(), testing::ElementsAre(226, 226, 270, 270));

    pilot.tap("mButtonVoice");
    pilot.tap("mLockObject");
    waitFor(ScreenName::VoiceReleaseConditions);
    EXPECT_EQ(textOf("mTextDetail"), "2回覚醒する");
    // The status dialog has an mParentSkillObject too, so the detail dialog is cleared before that
    // name is looked up again.
    screens.RemoveScreenAll();

    open(ScreenName::DialogVessamorStatus, std::string("a10001"));
    EXPECT_EQ(skillHeights().size(), 2);
    EXPECT_FALSE(shows("mSpecialSkillCell"));
    pilot.tap("mButtonClose");
    open(ScreenName::DialogVessamorStatus, std::string("a10009"));
    EXPECT_EQ(skillHeights().size(), 1);
    EXPECT_TRUE(shows("mSpecialSkillCell"));
}

TEST_F(Detail, AStrangerIsGreyAndAtHerBest) {
    openOn(10007);
    EXPECT_TRUE(widget<Image>("mVessamorImage").material);
    // For a girl the player lacks, the figure comes from the master record at awakening 4, and the
    // piece count below is the whole need with nothing taken off.
    EXPECT_EQ(textOf("mTextValue"), withCommas(pool.getSDAgentData(10007)->awaken[4].max_gdp));
    EXPECT_EQ(textOf("mTextAwakeValue"), std::to_string(pool.GetAgentNextPieceNum(10007)));
    for (const char* button : {"mButtonFavorite", "mButtonScenario", "mButtonVoice"})
        EXPECT_FALSE(canTap(button)) << button;
    pilot.tap("mButtonClose");

    openOn(10002);
    EXPECT_FALSE(widget<Image>("mVessamorImage").material);
    pilot.tap("mButtonClose");
    // AddDialog replaces openOn here, because openOn would wait for a dialog that is expected to
    // leave by itself.
    for (const auto& broken : {ArgumentDialogVessamorDetailParam{10001, nullptr},
                               ArgumentDialogVessamorDetailParam::of(77)}) {
        screens.AddDialog(kDetail, broken);
        waitUntilGone(kDetail);
    }
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(Detail, TheHeartFollowsTheServer) {
    openOn(10002);
    failing("agent/favorite", "mButtonFavorite");
    EXPECT_FALSE(shows("mToggleFavorite/heart"));
    // An empty reply carries no favourite, so success alone has to set the heart and the id in the
    // pool.
    server->rewrite("agent/favorite", [](const auto&, const auto&) { return "{}"; });
    pilot.tap("mButtonFavorite");
    waitFor("the heart", [&] { return shows("mToggleFavorite/heart"); });
    EXPECT_EQ(pool.getFavoriteVessamorID(), "a10002");
}

TEST_F(Detail, LeadsToHerStoriesOrBackToThem) {
    addScreen<ScreenBase>(ScreenName::StorySelect, "<Screen/>");
    // In the second round StorySelect has already been reached, so the button must also work as a
    // way back.
    for (int time = 0; time < 2; ++time) {
        openOn(10002);
        pilot.tap("mButtonScenario");
        waitFor(ScreenName::StorySelect);
    }
    const std::any& given = screens.GetScreenBase(ScreenName::StorySelect)->Argument;
    EXPECT_EQ(std::any_cast<ScreenStorySelectInitParam>(given).initViewParam, 10002);
}

TEST_F(Detail, ThePictureBookListsWhoIsOutAndBeginsAnewEachTime) {
    auto listed = [&] { return widget<PictureBookCharaSelect>("mCharaSelectScript").cellData; };
    // A release date at the end of the range keeps this girl out of the book. Rows 0 to 5 stay,
    // and row 6 then holds agent[7].
    master().agent[6].release_date = INT32_MAX;
    open(kBook);
    EXPECT_EQ(textOf("mTextMasterPieceCount"), "4");
    EXPECT_EQ(listed().size(), pool.getPictureBookVessamorNum());
    EXPECT_EQ(listed()[6].mDataId, master().agent[7].ID);
    EXPECT_EQ(listed()[0].mNeedPiecesNum, pool.GetAgentNextPieceNum(10001));
    pilot.tap("mButtonOnlyReleased");
    EXPECT_EQ(listed().size(), 8);
    pilot.tap("mButtonOK");

    // A new opening must forget the filter, so more than the 8 filtered rows are listed.
    open(kBook);
    EXPECT_EQ(widget<Label>("mButtonAllVessamor/label").color(), (Color{1, 1, 1}));
    EXPECT_GT(listed().size(), 8);
    pilot.tap("mButtonOK");

    server->next("ok", "agent/inventry");
    screens.AddDialog(kBook);
    giveUp();
    EXPECT_TRUE(screens.CheckDisable(kBook));
}

TEST_F(Detail, HeartsOfALiveCountAtOnceAndTheBookStaysOpenWhereItIs) {
    auto pieces = [&] {
        return widget<PictureBookCharaSelect>("mCharaSelectScript").cellData[0].mHavePiecesNum;
    };
    open(kBook);
    pilot.tap("mButtonOnlyReleased");
    const int before = pieces();
    auto live = [&](int hearts) {
        // The numbers in a reply replace the held amounts and are not added: hearts go from 4 to
        // 7, not to 11.
        PoolFixture::reply(pool, text(R"({"items_modified": [{"item_id": "11001", "num": )", hearts,
                                      R"(}, {"item_id": "40101", "num": 7}]})"));
        pilot.play(0.1);
    };
    live(before + 1);
    EXPECT_EQ(textOf("mTextMasterPieceCount"), "7");
    EXPECT_EQ(pieces(), before + 1);
    // The detail dialog now lies over the open book and must follow the next reply as well.
    openOn(10001);
    live(before + 2);
    EXPECT_EQ(textOf("mTextAwakeValue"),
              std::to_string(pool.GetAgentNextPieceNum(10001) - before - 2));
}

TEST_F(Detail, TheRankingShowsOneListAtATime) {
    open(ScreenName::DialogActivityRatioRanking);
    pilot.tap("mButtonRaidRanking");
    EXPECT_FALSE(shows("mListViewPvPRanking"));
    EXPECT_EQ(textOf("mTextVessamorName"), "レイドランキング1位ゆらべに名");
    EXPECT_EQ(textOf("mTextActivityRatio"), "出場率 100.00%");
    EXPECT_EQ(textOf("mTextVariationNum"), "8");
}

}  // namespace
