/*
 * Follows a log line through the reporter: it becomes a ticket, perhaps with a picture, is listed,
 * opened in a form and posted to the development server's issue desk. The fixture writes lines,
 * opens tickets by their text and reads back what the desk has stored on disk. Tests that must act
 * before the tools' first frame start from the plain home world and install the tools themselves.
 * Settings and tickets belong to singletons, so the order of steps within a test matters.
 */
#include <epoxy/gl.h>
#include <SDL_keycode.h>

#include <boost/json/parse.hpp>

#include "devtools/reporter/IssueReporter.h"
#include "devtools/reporter/QY_LogTableView.h"
#include "devtools/reporter/QY_ReporterView.h"
#include "devtools/ToolsWorld.h"
#include "engine/gfx/Refused.h"
#include "server/development/IssueDesk.h"
#include "shell/dialogs/Ask.h"

using namespace game;
using namespace QY;
using namespace testing;

namespace {

constexpr const char* kDesk = world::IssueDesk::kTickets;

// Must not be inlined: a test looks for this name in the stack trace, and an inlined function
// might have no frame of its own there.
[[gnu::noinline]] void writeFromHere(const std::string& line) {
    logError(line);
}

struct Reporter : ToolsWorld {
    TicketPtr newest() const { return reporter.AllTicketData()->items().back(); }
    // Lets one frame pass between the line and the look at the tickets. The result is simply the
    // last ticket, so nothing else may log in that frame.
    TicketPtr write(LogLevel level, const std::string& line) {
        log(level, line);
        pilot.play(pilot.frameTime);
        return newest();
    }
    // Finds the ticket by its whole text, so two tickets with equal texts could not be told apart
    // here.
    void open(const TicketPtr& ticket) {
        reporter.OpenView(ticket->ToString());
        pilot.play(0.1);
    }
    void type(const char* field, const std::string& words) {
        pilot.tap(field);
        pilot.type(words);
    }
    std::string textOf(const char* label) { return pilot.find(label)->get<Label>()->text(); }
    void waitForResult() {
        waitFor("the result", [&] { return shows("mResultOk"); }, 20);
    }
    // Reads the fields as the desk kept them, not as the client meant to send them. value() throws
    // if the desk has stored no such ticket.
    boost::json::object fieldsOf(int number) {
        auto kept = files::read(players / text("tickets/", number, "/fields.json"));
        return boost::json::parse(kept.value()).as_object();
    }
    // Goes by the group's alpha, as the list fades rather than being switched off.
    bool isListShown() const { return pilot.find("cGroup")->get<CanvasGroup>()->alpha > 0; }

    IssueReporter& reporter = IssueReporter::Instance();
};

using ReporterStart = HomeWorld;

}  // namespace

TEST_F(Reporter, RecordsEveryThreadsLinesBesideTheirListeners) {
    // A green sheet in front of the tools' camera, to be recognised in the picture. It covers only
    // part of the height, so the picture's orientation can be checked too.
    Object& veil = DevelopmentTools::Instance().object().add("veil");
    veil.add<SortGroup>().camera = veil.parent()->get<Camera>();
    veil.setSize({4000, 500});
    veil.layout.position.y = 300;
    veil.add<Image>().color = {0, 1, 0, 1};
    TicketPtr warning = write(LogLevel::Warning, "a warning");
    // Joined at once, so the line is certainly written before the next frame runs.
    std::thread(writeFromHere, "from a worker").join();
    pilot.play(pilot.frameTime);
    // The sheet is gone before the ticket is examined; the green below therefore shows that the
    // picture dates from the frame of the error.
    veil.destroy();
    pilot.play(0.1);

    TicketPtr error = newest();
    EXPECT_THAT(complaints, ElementsAre("a warning", "from a worker"));
    EXPECT_FALSE(warning->HasScreenShot());
    // The trace has to begin with the code that wrote the line, without the frames that gathered
    // the trace.
    EXPECT_THAT(error->ToString(),
                AllOf(StartsWith("[LogType : Error]\n [Message : from a worker]\n [StackTrace : "),
                      HasSubstr("writeFromHere"), Not(HasSubstr("CallTrace"))));
    ASSERT_TRUE(error->HasScreenShot());
    EXPECT_EQ(std::pair(error->Tex()->width, error->Tex()->height), std::pair(960, 540));
    // Opaque green near the top and something else at row 440 of 540: a picture upside down would
    // fail one of the two.
    EXPECT_EQ(error->Tex()->at(100, 100), 0xFF00FF00);
    EXPECT_NE(error->Tex()->at(100, 440), 0xFF00FF00);

    {
        // Makes the framebuffer check fail within this block, so no picture can be taken.
        Refused noTargets(epoxy_glCheckFramebufferStatus);
        TicketPtr blind = write(LogLevel::Error, "blind");
        pilot.play(0.1);
        EXPECT_EQ(newest(), blind) << "its missing picture is no error to take a picture of";
    }

    // Whoever follows the tickets may write a line herself.
    reporter.AllTicketData()->added.onFirst(bag, [](auto...) { logInfo("an echo"); });
    // With pictures switched off even an exception gets none.
    QY_Settings::Instance().IsCreateScreenShot = false;
    EXPECT_FALSE(write(LogLevel::Exception, "unseen")->HasScreenShot());
    pilot.play(0.1);
    // The echo follows the ticket that caused it. The listener answers only the first ticket,
    // otherwise each echo would call forth another.
    EXPECT_EQ(newest()->Condition(), "an echo");

    logForTools("for tools");
    pilot.play(0.1);
    EXPECT_THAT(newest()->ToString(), AllOf(HasSubstr("for tools"), Not(HasSubstr("engine::log"))));

    reporter.ClearData();
    // The test's own pointer keeps the ticket alive after the clearing, which marks it as created
    // and lets go of its picture.
    EXPECT_TRUE(error->IsCreated() && !error->HasScreenShot());
    // Nothing is left to open, neither by number nor by text.
    EXPECT_THROW(reporter.OpenView(0), std::out_of_range);
    EXPECT_ANY_THROW(reporter.OpenView(error->ToString()));

    using namespace std::chrono;
    // Built from local time, so the expected text holds in any time zone. The date is padded with
    // zeros, the time is not: 9:07:03 becomes 9-7-3.
    TicketData old("", {}, LogLevel::Info, local_days(2018y / 3 / 5) + 9h + 7min + 3s);
    EXPECT_EQ(old.TimeToString(), "20180305_9-7-3");
}

TEST_F(ReporterStart, SwitchedOffItHasNeitherTicketsNorWindows) {
    installTools(game);
    // Set before the first frame, in time to keep the tools from building their windows.
    QY_Settings::Instance().IsEnable = false;
    pilot.play(0.2);
    EXPECT_FALSE(IssueReporter::View());
    EXPECT_FALSE(IssueReporter::Instance().AllTicketData());
    EXPECT_FALSE(shows("Trigger"));
    // Must pass quietly; with the reporter on, a number without a ticket throws.
    IssueReporter::Instance().OpenView(3);
}

TEST_F(ReporterStart, ARowOpensItsOwnTicketThoughOlderOnesAreUnlisted) {
    installTools(game);
    IssueReporter& reporter = IssueReporter::Instance();
    // Written before the list exists, so it becomes a ticket without a row. The only row is then
    // row 0 but ticket 1, and opening by row number would show the wrong line.
    logInfo("before the list");
    pilot.play(0.2);
    logInfo("in the list");
    auto& list = *pilot.find("mTickets")->get<QY_LogTableView>();
    list.OpenView2();
    pilot.play(0.1);
    ASSERT_EQ(reporter.AllTicketData()->items().size(), 2u);
    ASSERT_EQ(list.object().findAll<QY_LogTableCell>(true).size(), 1u);
    pilot.tap("mTickets/Message");
    pilot.play(0.1);
    EXPECT_THAT(pilot.find("_logPreviewText")->get<Label>()->text(), HasSubstr("in the list"));
}

TEST_F(Reporter, TheListOpensAtItsNewestLine) {
    auto& list = *pilot.find("mTickets")->get<QY_LogTableView>();
    // The second round starts from a list left at its top, so reaching the new line takes a fresh
    // scroll on opening and not a position kept from before.
    for (const char* newest : {"first", "second"}) {
        for (int i = 0; i < 30; ++i) logInfo("older");
        write(LogLevel::Info, newest);
        list.OpenView2();
        pilot.play(0.1);
        EXPECT_TRUE(std::ranges::any_of(
            list.object().findAll<QY_LogTableCell>(true),
            [&](auto* row) { return row->object().template find<Label>()->text() == newest; }));
        list.object().get<ScrollView>()->toTop();
        pilot.play(0.1);
        list.OnClickCloseButton();
    }
}

TEST_F(Reporter, ThreeTapsOpenTheListEvenOverAMask) {
    // Blocks the game's input while the trigger is tapped.
    InputLock lock;
    // Two taps open nothing. After three the list is still hidden at 1.2 seconds and shown at 1.4,
    // so the taps are judged after a pause.
    for (int taps : {2, 3}) {
        while (taps-- > 0) pilot.tap("Trigger");
        pilot.play(1.2);
        EXPECT_FALSE(isListShown());
        pilot.play(0.2);
    }
    EXPECT_TRUE(isListShown());
    // Opening the list writes a line of its own, which is now the newest ticket.
    EXPECT_EQ(newest()->Condition(), "IssueReportログ開いた瞬間");
    pilot.tap("mLogSend3");
    EXPECT_EQ(newest()->LogType(), QY_LogType::Exception);
}

TEST_F(Reporter, TheBackKeyClosesWhatLiesOnTopAndOnlyThenReachesTheGame) {
    // The game's own dialog lies at the bottom; it must stay unanswered until the tools above it
    // are closed.
    auto question = start(bag, ask("DIALOG_TOTITLE_CONFIRM"));
    pilot.play(1);
    // An error, because its picture is needed for the enlarged preview further down.
    TicketPtr error = write(LogLevel::Error, "line");
    auto goBack = [&] {
        pilot.press(SDLK_ESCAPE);
        pilot.play(0.5);
    };
    pilot.tap("mPanelMark");
    pilot.find("mTickets")->get<QY_LogTableView>()->OpenView2();
    open(error);
    type("mComment", "half written");
    // The first press only ends the typing: the form stays and keeps its words.
    goBack();
    EXPECT_EQ(reporter.View()->postData().comment, "half written");
    for (auto [button, opened] :
         {std::pair("mParam0", "DropDownList"), {"_ssPreviewToggle", "mEnlarged"}}) {
        pilot.tap(button);
        ASSERT_TRUE(shows(opened));
        goBack();
        // One press closes the opened part and leaves the form beneath it.
        EXPECT_TRUE(!shows(opened) && shows("mTicketPost")) << opened;
    }
    goBack();
    EXPECT_TRUE(!shows("mTicketPost") && isListShown());
    reporter.View()->SetData(nullptr);
    goBack();
    EXPECT_TRUE(!shows("mResultOk") && isListShown());
    goBack();
    EXPECT_TRUE(!isListShown() && shows("mPanel"));
    goBack();
    // The panel has gone, yet the same press must not have reached the question; the next one
    // does.
    EXPECT_FALSE(shows("mPanel") || question->isDone());
    goBack();
    EXPECT_TRUE(question->isDone());
}

TEST_F(Reporter, PostsBothKindsOfForm) {
    reporter.AddOptionalData("stage", 12);
    reporter.AddOptionalData("team", 3);
    reporter.AddTimelineData("start", "go");
    // Characters that have a meaning in markup and in form data, followed by sixty lines, to show
    // that a long dump arrives unchanged.
    std::string sixtyLines = "<color=#FF0000>&=+%";
    for (int i = 0; i < 60; ++i) sixtyLines += text("\ngame::Somewhere::deep", i, "(std::string)");
    TicketPtr error = write(LogLevel::Error, sixtyLines);
    open(error);
    picture("ticket");
    type("mSubject", "件名");
    type("mComment", "a&b=c");
    // A path and a quote, to see how the picture's name travels in the request.
    type("mShotName", "../\"x");
    type("mParentIssue", "12");
    pilot.tap("mParam1");
    pilot.tap("option3");
    EXPECT_EQ(reporter.View()->postData().status_id, 5);
    EXPECT_EQ(reporter.View()->postData().parent_issue_id, 12);
    pilot.tap("mTicketPost");
    waitForResult();
    EXPECT_EQ(textOf("_messageText"), "チケット : 1 を作成しました。");

    boost::json::object fields = fieldsOf(1);
    // Thirteen with a picture; the post without one, below, has twelve.
    ASSERT_EQ(fields.size(), 13u);
    EXPECT_EQ(fields["subject"], "【ログ】件名");
    EXPECT_EQ(fields["comment"], "a&b=c");
    EXPECT_EQ(fields["scene_data"], "[シーン名:SceneInitialize(0)]");
    EXPECT_EQ(fields["option_data"], "[stage : 12]\n[team : 3]");
    EXPECT_EQ(fields["dump_log"].as_string(), error->ToString());
    EXPECT_EQ(fields["timeline_0"].as_string(), reporter.TimelineDataToJson());
    // JSON objects keep the order in which their keys were added, so this is the last field. The
    // quote has become %22 and the path is left as text; the file itself is stored under the
    // desk's fixed name.
    EXPECT_EQ(std::prev(fields.end())->value(), "../%22x");
    EXPECT_EQ(files::read(players / "tickets/1/screen_shot.png"), encodePng(*error->Tex()));

    pilot.tap("mResultOk");
    open(error);
    // A posted ticket opens on this notice and cannot be posted a second time.
    EXPECT_EQ(textOf("_title"), "チケット作成済み");
    pilot.tap("mResultOk");

    TicketPtr plain = write(LogLevel::Info, sixtyLines);
    open(plain);
    // The form starts empty for another ticket and does not carry the last comment over.
    EXPECT_EQ(pilot.find("mComment")->get<InputField>()->text(), "");
    EXPECT_TRUE(shows("_ssPreviewText") && !shows("_ssPreviewToggle"));
    pilot.tap("mTicketPost");
    waitForResult();
    fields = fieldsOf(2);
    EXPECT_EQ(fields.size(), 12u);
    EXPECT_EQ(fields["subject"], "【ログ】");
    EXPECT_EQ(fields["dump_log"].as_string(), plain->ToString());
}

TEST_F(Reporter, AFailedPostBecomesATicketAndMayBeRepeated) {
    QY_Settings::Instance().IsCreateScreenShot = false;
    TicketPtr ticket = write(LogLevel::Info, "line");
    open(ticket);
    // After each kind of trouble the form stays open, so the next round taps the same button
    // again.
    for (const char* trouble : {"page", "garbage", "dropped", "never"}) {
        TicketPtr before = newest();
        server->next(trouble, kDesk);
        pilot.tap("mTicketPost");
        // The failure reports itself as a new ticket, and the wait is long enough for an answer
        // that never comes.
        waitFor(trouble, [&] { return newest() != before; }, 31);
        EXPECT_EQ(newest()->LogType(), QY_LogType::Exception) << trouble;
        EXPECT_FALSE(shows("mResultOk") || shows("_connectingCircle") || ticket->IsCreated());
    }
    reporter.AddOptionalData("nothing", std::nullopt);
    // A missing optional value stops the post before anything is sent.
    EXPECT_ANY_THROW(reporter.View()->OnClickPostButton());
    reporter.RemoveOptionalData("nothing");
    // Clearing marks the ticket as created while its form is still open, so the tap shows the
    // notice and sends nothing. The desk was therefore asked four times, once for each trouble.
    reporter.ClearData();
    pilot.tap("mTicketPost");
    EXPECT_EQ(textOf("_title"), "チケット作成済み");
    EXPECT_EQ(std::ranges::count(server->asked(), kDesk), 4);
}

TEST_F(Reporter, ASlowPostIsTheOnlyOneAndReleasesItsOwnTicket) {
    TicketPtr posted = write(LogLevel::Info, "posted"), other = write(LogLevel::Info, "other");
    open(posted);
    server->next("late", kDesk);
    pilot.tap("mTicketPost");
    // A second click while the first post is still on its way must be ignored; the count at the
    // end proves it.
    reporter.View()->OnClickPostButton();
    // Another ticket is shown when the answer comes, yet the ticket that was posted is the one to
    // be marked.
    open(other);
    pilot.tap("mTicketBack");
    waitForResult();
    pilot.tap("mResultOk");
    EXPECT_TRUE(posted->IsCreated());
    EXPECT_FALSE(other->IsCreated());
    EXPECT_EQ(std::ranges::count(server->asked(), kDesk), 1);

    open(other);  // and the client ends while a post is under way
    server->next("never", kDesk);
    pilot.tap("mTicketPost");
}
