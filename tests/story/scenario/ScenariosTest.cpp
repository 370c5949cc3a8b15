// The sample world's own stories.
#include <filesystem>

#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "shell/sound/SoundNames.h"
#include "story/scenario/StoryFiles.h"
#include "story/scenario/StoryWorld.h"

using namespace game;
using testing::IsEmpty;

namespace {

// Finishes at once for anything but a text, so pictures and sounds count as loaded without being
// decoded.
Routine<> readTextsOnly(AssetFile& file) {
    if (file.info.type == AssetFileType::Text) co_await readStoryFile(file);
}

// Checks the scenario files in two ways: by looking at each row without playing it, and by playing
// the stories through to the end.
struct Scenarios : StoryWorld {
    // Throws for a missing file, which the first test turns into a failure of that one label.
    static std::string textOfFile(const std::string& label) {
        auto text = files::read(SOURCE_DIR "/world/scenarios/" + label + ".txt");
        if (!text) throw std::runtime_error("there is no such file");
        return *text;
    }
    static Scenario read(const std::string& label) {
        return {textOfFile(label), ScenarioCast(textOfFile(Scenario::kCast))};
    }
    // Those that can be read again, and the tutorial's.
    std::vector<std::string> labels() const {
        std::vector<std::string> all;
        for (const data::SD_Scenario& listed : pool.getScenarioStaticDataListAll())
            all.push_back(listed.adventure_id);
        using Step = tutorial_sequence_label_DEF;
        for (int32_t step : {Step::NAMEINPUT, Step::HOME1, Step::BATTLE1END, Step::BATTLE2END})
            all.push_back(pool.getTutorialAdvIDByLabel(step));
        return all;
    }
    // FindAsset may put another file in place of the given one; if it doesn't, the plain one is
    // checked. The common address is then cut from the path, and the rest is looked up in the
    // server's assets folder.
    static bool isThere(const AssetFileInfo& info) {
        AssetFilePtr file = std::make_shared<AssetFile>(info);
        ScreenStoryPlayer::FindAsset(info, file);
        return std::filesystem::exists(world::GameServer::dataFolder() + "/assets/" +
                                       assetPathOf(*file).substr(AppDefine::COMMON_URL.size()));
    }
    // Breaks the words at the label's own width and compares the height that results, so a text
    // too long shows as too many lines.
    static bool fits(const std::string& words, const Label& label) {
        Vec2 room = label.object().size();
        return TextLayout(words, label.style(), room.x).size().y <= room.y;
    }

    // Empty if there is none.
    std::string faultOf(const ScenarioRow& row, const Scenario& scenario) {
        const std::string &command = row.command, &first = row.cell(0);
        const AdvEngine& player = part<AdvEngine>("engine");
        AssetFileInfo file = scenario.fileOf(row);
        if (!file.fileName.empty() && !isThere(file)) return "there is no " + file.fileName;
        if (command == "CityBgm" && !EnumUtils::FindByName<SOUND_BGM_NUM>(first)) return "no music";
        if (command == "CitySe" && !EnumUtils::FindByName<SOUND_SE_NUM>(first)) return "no effect";
        if (command == "Text" && !fits(player.withParameters(row.cell(2)), part<Label>("text")))
            return "the page is too long";
        if (command == "Choice" &&
            !fits(player.withParameters(first), *part<Button>("choice0").label()))
            return "the choice is too long";
        return "";
    }

    // To its end, with the same answer to every choice, or else the last.
    void playThrough(const std::string& label, size_t answer) {
        open(label);
        auto read = [&] {
            if (isOver()) return true;
            if (!screens.GetOpenDialog(ScreenName::Adventure)) return false;
            // Goes down from the wanted answer to the first choice on show. With answer 2 and two
            // choices, choice2 is missing and choice1 is tapped.
            for (size_t i = answer + 1; i-- > 0;) {
                if (!shows(text("choice", i))) continue;
                pilot.play(0.5);
                pilot.tap(text("choice", i));
                return false;
            }
            // If letters are still appearing, the first press completes the page and the second
            // turns it.
            screens.OnBackKey();
            screens.OnBackKey();
            return false;
        };
        waitFor("the end of " + label, read, 600);
    }
};

TEST_F(Scenarios, AreThereWithAllThatTheyNameAndFitTheWindow) {
    // Opens a small story just to have the engine and its labels there for faultOf.
    play("「a」");
    page();
    // A name of ten wide letters, so that pages which contain the player's name are measured with
    // a long one.
    part<AdvEngine>("engine").trySetParameter("player_name", "あいうえおかきくけこ");
    for (const std::string& label : labels()) {
        // Caught for each label, so one unreadable scenario doesn't keep the others from being
        // checked.
        try {
            Scenario scenario = read(label);
            for (const ScenarioRow& row : scenario.rows())
                EXPECT_EQ(faultOf(row, scenario), "") << label << ", line " << row.line;
        } catch (const std::exception& error) {
            ADD_FAILURE() << label << ": " << error.what();
        }
    }
}

TEST_F(Scenarios, PlayToTheirEndThroughEachChoice) {
    pilot.frameTime = 0.25;
    // A story that ends at once brings the engine into being, so its reader can be replaced before
    // the real ones open.
    play("End");
    awaitEnd();
    // Decoding all their pictures and sounds would take far longer than all the rest.
    part<AdvEngine>("engine").files.read = readTextsOnly;
    // Starts at 1 because the short story above has already been counted in ends.
    int plays = 1;
    for (const std::string& label : labels()) {
        Scenario scenario = read(label);
        size_t most = 1, together = 0;
        // Finds the longest run of neighbouring choices. Choice, Choice, Label, Choice counts 1,
        // 2, 0, 1, so most is 2 and the story is played with answers 0 and 1; a story without
        // choices is played once.
        for (const ScenarioRow& row : scenario.rows())
            most = std::max(most, together = row.command == "Choice" ? together + 1 : 0);
        for (size_t answer = 0; answer < most; ++answer, ++plays) playThrough(label, answer);
    }
    EXPECT_EQ(ends, plays);
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace
