/*
 * Reads short scripts against a cast of one character and checks the rows, labels and picture
 * files that come out, or the message of the ScenarioError that is thrown.
 */
#include "engine/scenario/Scenario.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

Scenario read(std::string_view text) {
    // The last column of Cast and that of Look join into a file name: a and _2 give a_2.png.
    return {text, ScenarioCast("Look | calm | _1\nLook | glad | _2\nCast | ann | Ann | a | v")};
}

TEST(Scenario, ReadsPagesWhateverTheyHold) {
    Scenario scenario = read(
        "\xEF\xBB\xBF# a note\r\n\r\n ann(glad)「a|b\\n「c」」\r\n"
        "Choice | say 「yes」 | on\nLabel|on\nEnter | ann | left");
    const auto& rows = scenario.rows();
    // The mark at the start, the note and the empty lines make no rows. The page does, with its
    // inner brackets, its bar and a line break made from the escape.
    ASSERT_EQ(rows.size(), 4u);
    EXPECT_THAT(rows[0].columns, ElementsAre("ann", "glad", "a|b\n「c」"));
    EXPECT_THAT(rows[1].columns, ElementsAre("say 「yes」", "on"));
    EXPECT_EQ(scenario.rowOf("on"), 2u);
    EXPECT_EQ(scenario.fileOf(rows[0]).fileName, "Adventure/Texture/Character/a_2.png");
    // Enter names no face, so the calm picture is used.
    EXPECT_EQ(scenario.fileOf(rows[3]).fileName, "Adventure/Texture/Character/a_1.png");
}

TEST(Scenario, SaysWhatIsWrongAndWhere) {
    const std::pair<const char*, const char*> cases[] = {
        {"\n\nann「open", "line 3: the page isn't closed"},
        {"Jump | nowhere", "no label \"nowhere\""},
        {"Label | a\nLabel | a", "there already"},
        {"Enter | bea | left", "no character"},
        {"bea(glad)「hello」", "no character"},
        {"Face | ann | sad", "no face"},
        {"Enter | ann | above", "no place"},
        {"Wait | nan", "no time"},
        {"Wait | 1e9", "no time"},
        {"Voice", "missing"},
        {"End | now", "too many"},
        {"Label|a\nChoice|1|a\nChoice|2|a\nChoice|3|a\nChoice|4|a\nChoice|5|a", "line 6"},
    };
    for (auto [text, what] : cases) {
        EXPECT_THAT([text = text] { read(text); },
                    testing::ThrowsMessage<ScenarioError>(HasSubstr(what)))
            << text;
    }
}

}  // namespace
