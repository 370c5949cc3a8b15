/*
 * Opens the dialogs of the shell one after another in the whole client, answers them as a player
 * would and keeps a picture of most. Each step waits until the dialog is in front and, after the
 * answer, until the empty first screen is back, so one that stays open fails the next wait.
 * Answers come back as events or as the result of a task. What the log complains of is checked
 * between the steps, and the whole tour runs once for each shape of window.
 */
#include <gmock/gmock.h>
#include <SDL.h>

#include <filesystem>

#include "base/addresses/AppDefine.h"
#include "common/dialogs/DialogMessage.h"
#include "engine/gfx/Bitmap.h"
#include "engine/net/HttpPeer.h"
#include "net/singleRPCrequest.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/RewardRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/dialogs/DialogCommonInputField.h"
#include "shell/dialogs/DialogNetworkError.h"
#include "shell/dialogs/DialogTextMessageCommon.h"
#include "shell/ShellFixture.h"
#include "shell/web/DialogCommonWebView.h"

using namespace game;

namespace {

// The name goes into the names of both the pictures and the tests.
struct Shape {
    const char* name;
    int width, height;
};

// Every dialog of the shell in windows of several shapes. The pictures stay in build/.../tour.
struct Tour : testing::TestWithParam<Shape>, ShellFixture {
    Tour() : ShellFixture(GetParam().width, GetParam().height) {}

    void keep(const std::string& name) {
        std::string to = App::besideProgram("tour/");
        std::filesystem::create_directories(to);
        // In a window of 16x9 the picture "error" becomes 16x9_error.png, so the shapes don't
        // overwrite each other.
        pilot.takePicture(to + GetParam().name + "_" + name + ".png");
    }
    // Opens a dialog, waits until it can be used, and keeps its picture.
    void open(const char* id, std::any argument, const std::string& picture) {
        screens.AddDialog(id, std::move(argument));
        waitFor(id);
        pilot.play(0.2);
        keep(picture);
    }
    // A present with a message, from a girl whose picture is a made-up one.
    void addMessage() {
        // The path has to fit the asset id "girl" in the table below, and the folder is one that
        // the fixture has added to the resources.
        files::write(folder / "Images/Chara/l/girl.png", encodePng(Bitmap(450, 700, 0x8042C6AEu)));
        auto master = std::make_shared<data::SD_root>();
        parseJson(R"({"agent": [{"ID": 10001, "stand_gra_asset_id": "girl"}]})", *master);
        game.pool.SetSDPool(master);
        auto present = std::make_shared<data::present>();
        present->present_id = "p1";
        present->char_message_agent_id = 10001;
        // The breaks are a backslash and an n, two characters, and not real line breaks.
        present->char_message =
            "市長、いつも街のためにありがとうございます！\\n今日は広場でお花を配りました。"
            "みんなが笑ってくれて、とってもうれしかったです。\\n少しですが、受け取ってくださいね。";
        game.pool.SetTemporaryPresentData(present);
    }
    void openNotice(const std::string& address, const std::string& picture) {
        // infourl is static and outlives the test, so it is set anew before each opening.
        singleRPCrequest::infourl = address;
        screens.AddDialog(ScreenName::DialogNotice);
        waitFor(ScreenName::DialogNotice);
        // The page loads outside the frames, and a picture taken earlier could miss it. A page
        // that fails has to end its loading as well, or this would wait in vain.
        waitOutside([&] { return !pilot.find("imageFrame")->get<WebView>()->isLoading(); });
        keep(picture);
    }
    void back() { pilot.press(SDLK_ESCAPE); }
};

}  // namespace

TEST_P(Tour, OpensAnswersAndClosesTheDialogs) {
    // The question runs as a task that is finished when a button answers; 1 stands for the Yes
    // that is tapped below.
    auto answer = start(bag, ask("DIALOG_GUILDCREATECONFIRM", {"花ざかり商店街", 500}));
    waitFor(ScreenName::DialogMultipurpose);
    pilot.play(0.2);
    keep("message");
    pilot.tap("button_Type4_Yes");
    waitFor(ScreenName::Initialize);
    EXPECT_EQ(answer->result(), 1);

    std::vector<int> chosen;
    receive<DialogNetworkErrorResultEvent>(
        bag, [&](const auto& e) { chosen.push_back(e.selectButton); });
    open(ScreenName::DialogNetworkError, DialogNetworkErrorParam{7, "", "", "home/info"}, "error");
    back();  // only its buttons answer
    // This also shows that the back key has left the dialog open, and chosen must then hold this
    // one answer.
    pilot.tap("button_Type4_Retry");
    waitFor(ScreenName::Initialize);
    EXPECT_THAT(chosen, testing::ElementsAre(DialogNetworkErrorResultEvent::SELECTBUTTON_RETRY));

    std::vector<std::string> entered;
    receive<DialogCommonInputFieldResultEvent>(bag, [&](const auto& e) {
        entered.push_back(e.Result == e.OK ? "+" + e.Body : "-" + e.Body);
    });
    ArgumentDialogCommonInputField wanted;
    wanted.KeyTitle = "GUILD_CREATE_TITLE";
    wanted.KeyBody = "GUILD_CREATE_BODY";
    wanted.PlaceholderText = "ギルドの名前";
    // Eleven characters are typed. The flower emoji is dropped and doesn't count, so nine remain
    // up to 仲, and 間 is cut off.
    wanted.CharacterLimit = 9;
    wanted.DisableNoInput = true;
    open(ScreenName::DialogInputField, wanted, "input_empty");
    pilot.type("花🌸ざかり商店街と仲間");
    keep("input");
    // The back key belongs to the input method while that composes.
    game.app.platform.composing.raise({"み", 1});
    // The dialog must stay open here, since the OK button is still to be tapped.
    back();
    game.app.platform.composing.raise({"", 0});
    pilot.tap("buttonOk");
    waitFor(ScreenName::Initialize);
    // What she has typed isn't lost to one press.
    open(ScreenName::DialogInputField, wanted, "input_empty");
    pilot.type("花");
    back();
    pilot.play(1);
    EXPECT_EQ(pilot.find("inputField")->get<InputField>()->text(), "花");
    back();
    waitFor(ScreenName::Initialize);
    // Leaving by the back key reports an empty body, although 花 was still in the field.
    EXPECT_THAT(entered, testing::ElementsAre("+花ざかり商店街と仲", "-"));

    open(ScreenName::DialogWebView,
         ArgumentDialogCommonWebViewParam{AppDefine::getHelpFilePath(), "HELP"}, "help");
    open(ScreenName::TextMessageCommon, DialogTextMessageCommonParam{"少しお待ちください"}, "text");
    // The text message lies on top of the web view and goes away without a tap; then the one below
    // has to be in front again.
    waitFor(ScreenName::DialogWebView);
    back();
    waitFor(ScreenName::Initialize);

    open(ScreenName::Dialog, {}, "common");
    pilot.tap("button1");
    waitFor(ScreenName::Initialize);
    EXPECT_THAT(complaints, testing::IsEmpty());

    addMessage();
    screens.AddDialog(ScreenName::PresentMessageDetail, DialogMessageParam{"p1"});
    waitFor(ScreenName::PresentMessageDetail);
    // The picture is loaded outside the frames too, so the dialog may be in front before it has
    // one.
    waitOutside([&] { return pilot.find("mImageVessamor")->get<Image>()->sprite != nullptr; });
    keep("character");
    pilot.tap("button_OK");
    waitFor(ScreenName::Initialize);
    EXPECT_THAT(complaints, testing::IsEmpty());

    HttpPeer server([](const std::string&) {
        return HttpPeer::Answer{
            HttpPeer::ok("<h1>メンテナンスのお知らせ</h1><p>今夜、街の灯りを点検します。</p>"
                         "<ul><li>1月10日 2:00～5:00</li></ul>")};
    });
    openNotice(server.url("/info/"), "notice");
    pilot.tap("mButtonClose");
    waitFor(ScreenName::Initialize);
    EXPECT_THAT(complaints, testing::IsEmpty());
    // Nothing is expected to listen at this port, so the page can't be loaded, and the dialog must
    // still close. The complaints have been checked before this, and aren't afterwards.
    openNotice("http://127.0.0.1:1/info/", "notice_failed");
    back();
    waitFor(ScreenName::Initialize);
}

// The tests end in Of16x9, Of20x9 and Of4x3.
INSTANTIATE_TEST_SUITE_P(Windows, Tour,
                         testing::Values(Shape{"16x9", 1920, 1080}, Shape{"20x9", 2400, 1080},
                                         Shape{"4x3", 1440, 1080}),
                         [](const auto& info) { return "Of" + std::string(info.param.name); });
