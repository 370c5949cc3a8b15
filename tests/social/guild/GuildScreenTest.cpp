/*
 * Plays the guild screen by taps against the test's server and checks the screen, the pool and the
 * calls that were sent. become() picks a ready-made player on the server, which the client learns
 * of only with its next call, so a test can let the two disagree on purpose. calls() returns just
 * what was sent since it was last asked; where its result is dropped, it clears the record for the
 * next check. A failure set with next() has to be set before the tap that sends the call.
 */
#include <boost/json.hpp>

#include "net/KeepFresh.h"
#include "pool/PoolFixture.h"
#include "records/replies/GuildRecords.h"
#include "social/guild/DialogGuildMemberDetail.h"
#include "social/guild/GuildWorld.h"
#include "social/guild/ScreenGuild.h"

using namespace game;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

using Role = ScreenGuild::Role;

struct Guilds : GuildWorld {
    template <class List>
    List& list(const char* name) {
        return *pilot.find(name)->get<List>();
    }
    auto& suggestions() { return list<RecommendedGuildListScript>("ListScript_RecommendedGuild"); }
    auto& members() { return list<GuildMemberListScript>("ListScript_GuildMemberList"); }

    // A widget of the row that shows that record.
    Object& inRow(QmrListViewBase& rows, int index, const char* name) {
        // Scrolls the row into view, leaving up to two rows above it: row 5 scrolls to 3, row 1 to
        // 0. The index alone doesn't identify a cell below; it must be active, too.
        rows.Controller().ResetCurrentScrollPosition(static_cast<float>(std::max(0, index - 2)));
        pilot.play(0.1);
        for (QmrListViewCellBase* cell : rows.Cells()) {
            if (cell->DataIndex == index && cell->object().isActive())
                return *cell->object().findByName(name);
        }
        throw std::runtime_error("no such row");
    }
    // Searches the list's data, not its cells, so the guild may be anywhere in the list, even out
    // of view. An unlisted id gives an index equal to the number of rows.
    Object& ofGuild(const std::string& id, const char* name) {
        const auto& rows = suggestions().cellData;
        auto row = std::ranges::find(rows, id, &RecommendedGuildCellData::GuildId);
        return inRow(suggestions(), static_cast<int>(row - rows.begin()), name);
    }
    Button& joinButton(const std::string& id) { return *ofGuild(id, "JoinButton").get<Button>(); }
    bool isRequested(const std::string& id) {
        return ofGuild(id, "JoinButton_Image_Requested").isActive();
    }
    // The index counts in the present order of the list, which changes when members go or the list
    // is set up anew.
    void openMember(int index) {
        inRow(members(), index, "DetailButton").get<Button>()->click();
        settle(ScreenName::DialogGuildMemberDetail);
    }
};

TEST_F(Guilds, AppliesWithdrawsJoinsLeavesAndMeetsTheLock) {
    open();
    EXPECT_THAT(calls(), ElementsAre("union/home", "union/suggest"));
    // The row cuts the introduction after 20 characters and adds the ellipsis.
    EXPECT_EQ(ofGuild("3001", "Text_IntroductionMessage").get<Label>()->text(),
              "のんびり楽しく、毎日すこしずつ。ごあいさ…");
    // 3002 is full, which the client finds out by itself: the calls checked further down hold a
    // single union/approach, the one for 3001.
    joinButton("3002").click();
    EXPECT_THAT(answer("button_Type1_OK"), HasSubstr("満員"));
    settle();

    joinButton("3001").click();
    settle();
    EXPECT_TRUE(isRequested("3001"));
    // One application at a time: while 3001 is asked, the other guilds can't be.
    EXPECT_FALSE(joinButton("3003").isInteractable());
    // Taken back in the search's result, it is gone from the row, too.
    enter("button_GuildSearch", "3001");
    pilot.tap("mImageGuildRequested");
    settle(ScreenName::DialogGuildSearched);
    EXPECT_TRUE(shows("mImageGuildRequest"));
    pilot.tap("DialogGuildSearched/mButtonOk");
    EXPECT_FALSE(isRequested("3001"));
    EXPECT_THAT(calls(), ElementsAre("union/approach", "union/detail", "union/backdown"));
    // One that only a search finds is listed from then on. Its number comes wide, as from an input
    // method.
    enter("button_GuildSearch", "３０１２");
    pilot.tap("mImageGuildRequest");
    settle(ScreenName::DialogGuildSearched);
    pilot.tap("DialogGuildSearched/mButtonOk");
    ASSERT_TRUE(isRequested("3012"));
    // The same button applies and withdraws, depending on whether the row is marked as requested.
    joinButton("3012").click();
    settle();
    EXPECT_FALSE(isRequested("3012"));

    enter("button_GuildSearch", "3003");
    pilot.tap("mImageGuildJoin");
    settle();
    EXPECT_EQ(textOf("ViewBaseJoinAfter/Text_MemberCount"), "13/50");
    EXPECT_FALSE(canTap("Button_SubmitList"));
    calls();

    pilot.tap("Button_Leave");
    answer("button_Type5_Yes");
    answer("button_Type1_OK");
    settle();
    // Right after leaving she may neither join nor create a guild. The full guild still answers
    // that it is full, so that reason goes before the lock. None of the three refusals sends a
    // call, as the list of calls below shows.
    joinButton("3003").click();
    EXPECT_THAT(answer("button_Type1_OK"), HasSubstr("抜けたばかり"));
    joinButton("3002").click();
    EXPECT_THAT(answer("button_Type1_OK"), HasSubstr("満員"));
    pilot.tap("button_GuildCreate");
    EXPECT_THAT(answer("button_Type1_OK"), HasSubstr("抜けたばかり"));
    EXPECT_THAT(calls(), ElementsAre("union/leave", "union/home", "union/suggest"));

    // Neither a leave time that passed a second ago nor one 86500 s ahead, 100 s more than a day,
    // may keep her from applying.
    for (int32_t ahead : {-1, 86500}) {
        pool.getPoolResult().pc->flags._t.union_leave = pool.getNowUnixTime() + ahead;
        EXPECT_TRUE(ScreenGuild::find()->CheckCanApproach()) << ahead;
    }
}

TEST_F(Guilds, WhoHasLeftHasNoneThoughTheServerLeavesThatOut) {
    open();
    // The server may say that she has no guild by leaving out the whole union or by a null in it.
    // Both must count as none, though neither is an empty list.
    for (const char* home : {"{}", R"({"union": {"our": null}})"}) {
        SCOPED_TRACE(home);
        become("member");
        ScreenGuild::find()->SendGuildHome();
        settle();
        ASSERT_TRUE(shows("ViewBaseJoinAfter"));
        // Both calls are rewritten, as the screen asks union/home again after leaving, and that
        // answer must not name a guild either.
        for (const char* method : {"union/leave", "union/home"})
            server->rewrite(method, [=](const auto&, const auto&) { return home; });
        pilot.tap("Button_Leave");
        answer("button_Type5_Yes");
        answer("button_Type1_OK");
        settle();
        EXPECT_TRUE(shows("ViewBaseJoinBefore"));
        EXPECT_FALSE(pool.getGuildJoined());
        // Handing the result through undoes the rewriting. Otherwise the next round's
        // SendGuildHome() would find no guild, and there would be nothing to leave.
        for (const char* method : {"union/leave", "union/home"})
            server->rewrite(method, [](const auto&, const auto& result) { return result; });
    }
}

TEST_F(Guilds, ListsTheGuildAppliedToFirstAndWithdrawsFromAFullOne) {
    become("applicant");
    server->rewrite("union/detail", [](const auto&, std::string result) {
        auto reply = boost::json::parse(result);
        auto& guilds = reply.at("union").as_object();
        // Fills the guild found up to 50 members, so that it counts as full. The rows that were
        // there stay, and copies of u1 make up the rest.
        guilds.at("found").at(0).at("members").at("_").as_array().resize(50, {{"uid", "u1"}});
        // Five members with 2000000000 each make the 10000000000 expected below, which is more
        // than 32 bits hold.
        for (auto& member : guilds.at("members").as_array()) member.at("allpower") = 2000000000;
        return serialize(reply);
    });
    open();
    // For an applicant, opening takes a third call, which fetches the guild she has applied to;
    // the suggestions alone needn't contain it.
    EXPECT_THAT(calls(), ElementsAre("union/home", "union/suggest", "union/detail"));
    ASSERT_EQ(suggestions().cellData.front().GuildId, "3012");
    pilot.tap("DetailButton");
    settle(ScreenName::DialogGuildDetail);
    EXPECT_EQ(textOf("mTextTotalPower"), "10000000000");
    pilot.tap("DialogGuildDetail/mButtonOk");
    // A full guild refuses applications, but withdrawing one must still work.
    joinButton("3012").click();
    settle();
    EXPECT_THAT(calls(), ElementsAre("union/detail", "union/backdown"));
    EXPECT_FALSE(isRequested("3012"));
    EXPECT_TRUE(joinButton("3003").isInteractable());
}

TEST_F(Guilds, ARefusalBringsWhatOthersHaveDoneMeanwhile) {
    become("applicant");
    open();
    become("member");  // she has been accepted
    // The client still takes her for an applicant, so this tap withdraws. The server refuses, and
    // after the error the screen must show the guild she is now in.
    joinButton("3012").click();
    acceptError();
    EXPECT_TRUE(shows("ViewBaseJoinAfter"));

    become("applicant");  // and expelled
    // This time no error has to be accepted: the screen goes straight to the view of a player
    // without a guild.
    pilot.tap("Button_Leave");
    answer("button_Type5_Yes");
    settle();
    EXPECT_TRUE(shows("ViewBaseJoinBefore"));
}

TEST_F(Guilds, AsksAnewWhenALiveTellsWhatOthersHaveDone) {
    become("applicant");
    open();
    calls();
    for (const char* news : {R"({"union": {"our": [{"org_id": "3012"}]}})",
                             R"({"unionentrys_modified": [{"unionentry_id": 1}]})"}) {
        {
            // While input is locked, the news must not set off any call. The lock ends with this
            // block, and only then does the screen ask, each call once.
            InputLock lock;
            PoolFixture::reply(pool, news);
            pilot.play(0.2);
            EXPECT_THAT(calls(), IsEmpty());
        }
        pilot.play(2);
        EXPECT_THAT(calls(), ElementsAre("union/home", "union/suggest", "union/detail")) << news;
    }

    become("member");
    ScreenGuild::find()->SendGuildHome();
    settle();
    calls();
    // The news says that she has no guild, but the server still has her as a member. The screen
    // asks instead of believing the news, and so loads her guild again.
    PoolFixture::reply(pool, R"({"union": {"our": []}})");
    pilot.play(2);
    EXPECT_THAT(calls(), ElementsAre("union/home", "unionadm/members"));

    // In haste, she taps before the answer is there.
    server->slowDown(2s);
    become("applicant");
    PoolFixture::reply(pool, R"({"union": {"our": []}})");
    pilot.play(0.2);
    // With answers taking 2 s, the guild's view is still up and its button can be tapped, though
    // she is no longer a member. The screen must get to the other view all the same.
    pilot.tap("Button_Manage");
    waitFor("the others", [&] { return shows("ViewBaseJoinBefore"); }, 30);
}

TEST_F(Guilds, SaysWhenItCantLoadAndListsWhatItCan) {
    become("applicant");
    server->next("ok", "union/suggest");
    screens.ChangeScreen(ScreenName::Guild);
    acceptError();
    EXPECT_TRUE(shows("Text_Unreached"));

    // Only the details of the guild applied to fail this time. The list still appears, and her
    // application still counts, so the other guilds can't be asked.
    server->next("ok", "union/detail");
    ScreenGuild::find()->SendGuildHome();
    acceptError();
    EXPECT_TRUE(shows("ViewBaseJoinBefore"));
    EXPECT_FALSE(shows("Text_Unreached"));
    EXPECT_FALSE(joinButton("3003").isInteractable());

    // The guild that she has just left doesn't stay on the screen.
    become("member");
    ScreenGuild::find()->SendGuildHome();
    settle();
    pilot.tap("Button_Leave");
    answer("button_Type5_Yes");
    // Set between the two answers, so that leaving succeeds and only the fetch after it fails. The
    // screen then shows neither the old guild nor a list.
    server->next("ok", "union/home");
    answer("button_Type1_OK");
    acceptError();
    EXPECT_TRUE(shows("Text_Unreached"));
    EXPECT_FALSE(shows("ViewBaseJoinAfter"));
}

TEST_F(Guilds, FoundsOneForFivePrismsPaidOnce) {
    become("penniless");
    open();
    // Without enough prisms she gets a box that she can only close, and no field for a name.
    pilot.tap("button_GuildCreate");
    answer("button_Close");
    settle();

    become("applicant");
    int64_t prisms = pool.getRealMoneyCoin();
    // The first answer never arrives, so the creation is sent again by the retry. The price of 5
    // must be taken once for both.
    server->next("lost", "unionadm/create");
    // The name is cut to nine characters: the final 0 is missing from the question and from the
    // guild.
    enter("button_GuildCreate", "1234567890");
    EXPECT_THAT(answer("button_Type4_Yes"), HasSubstr("「123456789」"));
    pilot.tap("DialogNetworkError/button_Type4_Retry");
    settle();
    EXPECT_EQ(textOf("ViewBaseJoinAfter/Text_Name"), "123456789");
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms - 5);
    // She came as an applicant; founding a guild of her own must also end that application.
    EXPECT_EQ(pool.MyUnionEntryUnionId, "");
}

TEST_F(Guilds, TheLeaderAppointsAndExpelsWhomSheHasOpened) {
    become("guild");
    open();
    openMember(0);
    // On the first row none of the three buttons can be used.
    EXPECT_FALSE(canTap("mButtonLeft") || canTap("mButtonRight") || canTap("mButtonContact"));
    pilot.tap("DialogGuildMemberDetail/mButtonOk");

    openMember(2);
    ASSERT_EQ(textOf("mTextName"), "こはる");
    EXPECT_EQ(textOf("mTextLoginTime"), "5時間前");
    // After a failed promotion the dialog stays open with the same member, so the tap can be
    // repeated.
    server->next("ok", "unionadm/promote_sub");
    pilot.tap("mButtonLeft");
    acceptError(ScreenName::DialogGuildMemberDetail);
    // One button appoints and dismisses in turn. Three taps are an odd number, so she ends as
    // sub-leader, and the list behind the dialog must say so, too.
    for (const char* role : {"サブリーダー", "メンバー", "サブリーダー"}) {
        pilot.tap("mButtonLeft");
        settle(ScreenName::DialogGuildMemberDetail);
        EXPECT_EQ(textOf("mTextRole"), role);
    }
    EXPECT_EQ(members().cellData[2].Role, Role::SubLeader);
    pilot.tap("DialogGuildMemberDetail/mButtonOk");

    openMember(1);
    pilot.tap("mButtonRight");
    answer("button_Type5_No");
    calls();
    // Turns the list around under the open dialog. Of the six members, row 1 is now the former row
    // 4, so expelling by row would hit the wrong one; it must be the member who was opened.
    members().SetUpScroll({members().cellData.rbegin(), members().cellData.rend()});
    pilot.tap("mButtonRight");
    EXPECT_THAT(answer("button_Type5_Yes"), HasSubstr("みずたまり"));
    settle();
    EXPECT_THAT(calls(), ElementsAre("unionadm/kick"));
    // The first round checks what the client changed by itself, the second what the server answers
    // to a new fetch. Both must agree: with row 1 gone, the former row 2 has moved up and kept her
    // role.
    for (int fetched = 0; fetched < 2; ++fetched) {
        EXPECT_EQ(textOf("ViewBaseJoinAfter/Text_MemberCount"), "5/50");
        EXPECT_EQ(members().cellData[1].Name, "こはる");
        EXPECT_EQ(members().cellData[1].Role, Role::SubLeader);
        ScreenGuild::find()->SendGuildHome();
        settle();
    }
}

TEST_F(Guilds, ShowsNothingOlderThanWhatSheHasDone) {
    become("guild");
    open();
    openMember(1);
    // This news still counts the member who is expelled next. If it were shown once the dialog
    // closes, she would be back in the list.
    wantNews(NetworkManager::callGetGuildHome);  // it comes behind the dialog
    pilot.play(1);
    pilot.tap("mButtonRight");
    answer("button_Type5_Yes");
    settle();
    pilot.play(1);
    EXPECT_EQ(textOf("ViewBaseJoinAfter/Text_MemberCount"), "5/50");
    EXPECT_EQ(members().cellData[1].Name, "こはる");

    // The answer to an application now tells nothing, so the client has to note the request by
    // itself.
    server->rewrite("union/approach", [](const auto&, const auto&) { return "{}"; });
    become("applicant");
    ScreenGuild::find()->SendGuildHome();
    settle();
    // She has already applied to 3012, so this withdraws and frees the other buttons for the
    // application below.
    joinButton("3012").click();
    settle();
    pilot.play(1);
    // Each answer now takes a second, which leaves time to apply while the news is still being
    // fetched. Its first answer doesn't know of the application yet and must not wipe it out.
    server->slowDown(1s);
    wantNews(NetworkManager::callGetGuildHome);
    pilot.play(0.2);
    joinButton("3001").click();  // it is sent after the first of the calls that show it
    pilot.play(6);
    EXPECT_TRUE(isRequested("3001"));
}

TEST_F(Guilds, AnswersRequestsAndReloadsOnlyForANewMember) {
    become("guild");
    open();
    // Opens the first request in the list, whichever that is by now, and answers it with the given
    // button.
    auto answerFirst = [&](const char* button, const char* yes) {
        pilot.tap("DialogGuildSubmitList/DetailButton");
        pilot.tap(button);
        answer(yes);
    };
    pilot.tap("Button_SubmitList");
    answerFirst("mButtonRight", "button_Type5_Yes");
    settle(ScreenName::DialogGuildSubmitList);
    // A refusal leaves the members as they were, so closing the list sends nothing. The marker
    // stays because another request is waiting.
    calls();
    pilot.tap("DialogGuildSubmitList/mButtonOk");
    settle();
    EXPECT_THAT(calls(), IsEmpty());
    EXPECT_TRUE(shows("Marker_SubmitList"));

    pilot.tap("Button_SubmitList");
    server->next("ok", "unionadm/accept");
    answerFirst("mButtonLeft", "button_Type4_Yes");
    acceptError(ScreenName::DialogGuildMemberDetail);
    // A failed acceptance must not take the request out of the pool, or it couldn't be tried
    // again.
    EXPECT_EQ(pool.SubmitListMember.size(), 1);
    pilot.tap("mButtonLeft");
    answer("button_Type4_Yes");
    settle(ScreenName::DialogGuildSubmitList);
    EXPECT_TRUE(shows("mTextEmpty"));
    EXPECT_FALSE(shows("Marker_SubmitList") || pool.isGuildMarker());
    pilot.tap("DialogGuildSubmitList/mButtonOk");
    // Now that someone was accepted, closing the list loads the members again, and the new one
    // stands last.
    settle();
    EXPECT_EQ(members().cellData.back().Name, "ソラマメ");
}

TEST_F(Guilds, MarksRequestsOfWhichOnlyItsOwnCallTells) {
    become("guild");
    // Clears the marker that came with the player, so that only the call for the requests can
    // light it. Writing to the pool directly announces nothing, hence poolChanged().
    pool.getPoolResult().pc->notify_dots = {};
    pool.poolChanged();
    ASSERT_FALSE(pool.isGuildMarker());
    open();
    EXPECT_TRUE(shows("Marker_SubmitList"));

    // They come and go while she looks on, too.
    for (const char* markers : {"", "9"}) {
        // The first round sends an empty list, the second [9]. For the empty text *markers is the
        // closing zero, so the marker is expected to be off.
        PoolFixture::reply(pool, text(R"({"pc": {"notify_dots": [)", markers, "]}}"));
        pilot.play(0.2);
        EXPECT_EQ(shows("Marker_SubmitList"), *markers == '9');
    }
}

TEST_F(Guilds, OnlyTheLeaderChangesRuleAndIntroduction) {
    become("sub_leader");
    open();
    openMember(1);
    EXPECT_FALSE(canTap("mButtonLeft") || canTap("mButtonRight"));
    pilot.tap("DialogGuildMemberDetail/mButtonOk");
    pilot.tap("Button_Manage");
    settle(ScreenName::DialogGuildManage);
    EXPECT_FALSE(canTap("mButtonConfigCondition") || canTap("mButtonConfigInvite"));
    pilot.tap("DialogGuildManage/mButtonOk");

    become("guild");
    ScreenGuild::find()->SendGuildHome();
    pilot.tap("Button_Manage");
    // The server refuses these words, and the old introduction has to stay. The tags in the next
    // one are accepted and must appear as plain text, not as formatting.
    enter("mButtonConfigInvite", "GMです");
    acceptError(ScreenName::DialogGuildManage);
    EXPECT_THAT(textOf("mTextInviteComment"), HasSubstr("のんびり"));
    enter("mButtonConfigInvite", "<b>ようこそ</b>");
    pilot.tap("mButtonConfigCondition");
    pilot.tap("mButtonApprovalUnnecessary");
    server->next("ok", "unionadm/set_rule");
    pilot.tap("DialogGuildCondition/mButtonOk");
    acceptError(ScreenName::DialogGuildCondition);
    // After the failure there is nothing left to confirm: she has to cancel, open the dialog again
    // and choose anew.
    EXPECT_FALSE(canTap("DialogGuildCondition/mButtonOk"));
    pilot.tap("DialogGuildCondition/mButtonCancel");
    pilot.tap("mButtonConfigCondition");
    pilot.tap("mButtonApprovalUnnecessary");
    pilot.tap("DialogGuildCondition/mButtonOk");
    settle(ScreenName::DialogGuildManage);
    EXPECT_EQ(textOf("mTextRuleMode"), "だれでも入れる");
    EXPECT_EQ(textOf("Text_Introduction"), "<b>ようこそ</b>");
    // A copy, because the call below replaces the pool's record. It holds what the client entered
    // by itself after each change, which must equal what the server sends.
    data::orgrec pooled = *pool.MyGuildData();
    result(call(NetworkManager::callGetGuildHome));
    EXPECT_EQ(pool.MyGuildData()->rule.mode, 1);
    EXPECT_TRUE(pooled.rule == pool.MyGuildData()->rule);
    EXPECT_EQ(pooled.introduction, pool.MyGuildData()->introduction);
}

TEST_F(Guilds, KeepsTheRecordThroughAFailureAndLeavesNothingWithoutOne) {
    become("member");
    open();
    server->next("ok", "union/home");
    ScreenGuild::find()->SendGuildHome();
    acceptError();
    EXPECT_TRUE(pool.getGuildJoined());
    // The record is gone, but the screen still shows the guild. Leaving can't be sent without one,
    // so the screen asks for the guild again instead.
    pool.getPoolResult().union_->our.emplace();
    calls();
    pilot.tap("Button_Leave");
    answer("button_Type5_Yes");
    settle();
    EXPECT_THAT(calls(), ElementsAre("union/home", "unionadm/members"));
}

// Units are rounded down: 5400 s are one and a half hours and read as 1, 90000 s are 25 hours and
// read as one day. A login in the future, as when clocks differ, counts as 0 minutes.
TEST_F(Guilds, TellsTheLastLoginInWholeUnits) {
    for (auto [ago, told] :
         {std::pair(-600s, "0分前"), {3599s, "59分前"}, {5400s, "1時間前"}, {90000s, "1日前"}}) {
        EXPECT_EQ(DialogGuildMemberDetail::loginTimeText(ago), told);
    }
}

}  // namespace
