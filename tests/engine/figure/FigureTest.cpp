/*
 * Plays the motions of a small doll, read from text, on a real engine and checks bone positions,
 * reported events and painted pixels. The fixture paints a picture for the doll into the atlas,
 * gives the data to a figure and writes what its signals report into one list, so that their order
 * can be compared. Time passes only through engine.frame(), while painting is done directly and
 * leaves the time as it is. The last test damages the text in one place after another and expects
 * reading to throw.
 */
#include <gmock/gmock.h>

#include "engine/core/Engine.h"
#include "engine/figure/Figure.h"
#include "engine/gfx/Renderer.h"
#include "engine/gfx/Window.h"

namespace engine {
namespace {

using testing::ElementsAre;

// A red body with a green hand beside it, on a picture of three squares: red, green, blue.
constexpr std::string_view kDoll = R"(<Figure mix="0.5">
  <Bone name="body" at="0 0"/><Bone name="hand" parent="body" at="10 0"/>
  <Slot name="hand" bone="hand" shows="open"/><Slot name="body" bone="body" shows="body"/>
  <Skin name="default">
    <Piece slot="body" name="body" from="1 1 6 6" place="-10 -10 20 20"/>
    <Piece slot="hand" name="open" from="9 1 6 6" place="5 -5 15 10"/>
    <Piece slot="hand" name="fist" from="17 1 6 6" place="5 -5 10 10"/>
  </Skin>
  <Skin name="blue"><Piece slot="body" name="body" from="17 1 6 6" place="-10 -10 20 20"/></Skin>
  <Motion name="walk" length="1">
    <Keys bone="body" of="x">0 0, 1 8 InQuad</Keys><Event at="0" name="go"/><Event at="0.5" name="step"/>
  </Motion>
  <Motion name="turn" length="2"><Keys bone="body" of="turn">0 90</Keys></Motion>
  <Motion name="breathe" length="1" anywhere="true"><Keys bone="body" of="y">0 0, 1 1</Keys></Motion>
  <Motion name="punch" length="1"><Change at="0" slot="hand" shows="fist"/><Order at="0" front="hand"/></Motion>
</Figure>)";

struct Figures : testing::Test {
    Figures() {
        Bitmap squares(24, 8);
        // The operators of equal rank go from left to right, so the shift is 0, 8 or 16 by column:
        // column 9 gives 9 / 8 * 8 = 8, which is green, as red is the lowest byte.
        for (int i = 0; i < 24 * 8; ++i) squares.pixels[i] = 0xff000000 | 0xff << i % 24 / 8 * 8;
        data->picture = renderer.atlas().add(squares.pixels, 24, 8);
        figure.setData(data);
        for (auto [signal, what] : {std::pair(&figure.started, "start"),
                                    {&figure.interrupted, "interrupt"},
                                    {&figure.ended, "end"},
                                    {&figure.disposed, "dispose"},
                                    {&figure.completed, "complete"}}) {
            // All five signals share one receiver, which writes lines such as "start walk"; the
            // events below add their bare name.
            signal->on(bag, [this, what](const Figure::Entry& entry) {
                told.push_back(std::string(what) + " " + std::string(entry.name()));
            });
        }
        figure.event.on(bag, [this](auto&, const std::string& name) { told.push_back(name); });
    }
    // The colours along its middle, a letter for every five units from -15 on.
    std::string across() {
        // One unit is one pixel and the origin lies in the middle, so pixel 19 shows about -13 and
        // pixel 59 about 27: nine letters. The background is white, a dot.
        figure.onPaint(renderer.begin({{}, {64, 64}, {0, 0, 64, 64}}, nullptr, Color{}), {});
        renderer.finish();
        Bitmap picture = renderer.readScreen(64, 64);
        std::map<uint32_t, char> names{
            {0xff, 'r'}, {0xff00, 'g'}, {0xff0000, 'b'}, {0, '#'}, {0xffffff, '.'}};
        std::string seen;
        // The mask drops alpha. A colour that isn't in the map gives a zero character, which no
        // expected text contains, so a blended pixel fails the comparison.
        for (int x = 19; x < 60; x += 5) seen += names[picture.at(x, 32) & 0xffffff];
        return seen;
    }

    Window window{"test", 64, 64, false};
    Renderer renderer;
    Engine engine;
    std::shared_ptr<FigureData> data = std::make_shared<FigureData>(FigureData::read(kDoll));
    Figure& figure = engine.root().add("doll").add<Figure>();
    std::vector<std::string> told;
    // Declared last and so destroyed first, before the list that the receivers write to and the
    // engine that owns the figure.
    Bag bag;
};

TEST_F(Figures, CountTimeThroughLoopsAndMissNoEventInALongFrame) {
    figure.play(0, "walk", true);
    engine.frame(0.5);
    // InQuad at half the way gives a quarter of 8, so the body is at 2 and the hand, 10 further
    // on, at 12.
    EXPECT_FLOAT_EQ(figure.bonePosition("hand").x, 12);
    EXPECT_FALSE(figure.current(0)->isComplete());
    figure.timeScale = 2;
    engine.frame(0.875);
    // 0.875 seconds at double speed add 1.75 to the 0.5 so far. The time isn't wound back at a
    // loop, though the pose is: at 0.25 into the third round the body is at 8 * 0.0625 = 0.5.
    EXPECT_EQ(figure.current(0)->time, 2.25);
    EXPECT_TRUE(figure.current(0)->isComplete());
    EXPECT_FLOAT_EQ(figure.bonePosition("body").x, 0.5f);
    EXPECT_THAT(told, ElementsAre("start walk", "go", "step", "complete walk", "go", "step",
                                  "complete walk", "go"));
}

TEST_F(Figures, HandOverToWhatIsQueuedAndCompleteOnce) {
    figure.play(0, "turn", false);
    figure.queue(0, "punch", false, 0.75);
    EXPECT_FALSE(figure.queue(0, "fly", false));
    EXPECT_FALSE(figure.play(0, "fly", false));
    engine.frame(1);
    // The queued motion begins 0.75 seconds after the start of the one before, not at its end
    // after 2, and gets the rest of the frame.
    EXPECT_EQ(figure.current(0)->time, 0.25);
    for (int i = 0; i < 3; ++i) engine.frame(1);
    // The punch lasts one second and doesn't loop, so the frames after that complete it only once.
    EXPECT_THAT(told, ElementsAre("start turn", "interrupt turn", "end turn", "dispose turn",
                                  "start punch", "complete punch"));
}

TEST_F(Figures, NeverLeapFromOneMotionToTheNext) {
    figure.play(0, "turn", true);
    EXPECT_NEAR(figure.bonePosition("hand").y, 10, 1e-4);
    figure.clearTracks();
    engine.frame(3);
    figure.play(0, "punch", true);
    // Neither clearing the tracks nor three idle seconds moved the hand; the new motion sets out
    // from the pose it finds.
    EXPECT_NEAR(figure.bonePosition("hand").y, 10, 1e-4);
    engine.frame(0.25);
    // Halfway through the mix of 0.5 seconds the body is turned by 45 degrees, and 10 * sin 45 is
    // 7.07.
    EXPECT_NEAR(figure.bonePosition("hand").y, 7.07, 0.01);

    figure.play(1, "turn", true);
    engine.frame(1);
    EXPECT_NEAR(figure.bonePosition("hand").y, 10, 1e-4);
    figure.fadeOut(1, 2);
    engine.frame(1);
    // One of the two seconds of fading has passed, so again half of the 90 degrees is left.
    EXPECT_NEAR(figure.bonePosition("hand").y, 7.07, 0.01);
    engine.frame(1);
    EXPECT_FALSE(figure.current(1));
    EXPECT_EQ(figure.bonePosition("hand"), (Vec2{10, 0}));
}

TEST_F(Figures, LetReceiversTakeEverythingAway) {
    figure.play(0, "walk", true);
    figure.event.onFirst(bag, [&](auto&...) {
        figure.setData(nullptr);
        data.reset();
    });
    figure.completed.onFirst(bag, [&](auto&) { figure.object().destroy(); });
    engine.frame(1.25);
    // The data and the object go away in the middle of the frame, yet what was due in it is still
    // told. The figure isn't touched after that, as its object is destroyed.
    EXPECT_THAT(told, testing::IsSupersetOf({"step", "complete walk"}));
}

TEST_F(Figures, AreNotInStepWithTheirNeighbours) {
    Figure& other = engine.root().add("other").add<Figure>();
    other.setData(data);
    for (Figure* one : {&figure, &other}) one->play(0, "breathe", true);
    // The motion is marked as starting anywhere. Its height runs from 0 to 1, so even without a
    // frame the two differ by how far apart they began.
    EXPECT_GT(std::abs(figure.bonePosition("body").y - other.bonePosition("body").y), 0.2);
}

TEST_F(Figures, ShowSkinsPiecesOrderAndOneOutlineAroundAll) {
    // The open hand spans 5 to 20 and lies behind the body, which ends at 10, so only two of its
    // three letters show.
    EXPECT_EQ(across(), ".rrrrgg..");
    figure.outlineWidth = 4;
    // The outline runs around the whole, with none where hand and body meet.
    EXPECT_EQ(across(), "#rrrrgg#.");
    figure.outlineWidth = 0;
    figure.play(0, "punch", true);
    // The fist is shorter, 5 to 15, but now in front, so it also covers the letter at 7.
    EXPECT_EQ(across(), ".rrrbb...");
    EXPECT_TRUE(figure.show("hand", "open"));
    EXPECT_FALSE(figure.show("hand", "body"));
    EXPECT_EQ(across(), ".rrrggg..");
    figure.clearTracks();
    EXPECT_TRUE(figure.setSkin("blue"));
    EXPECT_FALSE(figure.setSkin("pink"));
    // The blue skin has no hand of its own, so that still comes from the default one, behind the
    // body again.
    EXPECT_EQ(across(), ".bbbbgg..");
}

TEST(FigureData, RefusesWhatIsDamaged) {
    for (auto [good, bad] : {std::pair<std::string, std::string>{"</Figure>", ""},
                             {"parent=\"body\"", "parent=\"hand\""},
                             {"shows=\"fist\"", "shows=\"body\""},
                             {"length=\"2\"", "length=\"0\""},
                             {"1 8 InQuad", "1 nan"},
                             {"1 8 InQuad", "-1 8"},
                             {"InQuad", "Quickly"},
                             {"0 90", ""},
                             {"front=\"hand\"", "front=\"foot\""}}) {
        std::string text(kDoll);
        // Should the good text no longer occur in the doll, replace() throws out_of_range and the
        // test fails, rather than reading an undamaged doll.
        text.replace(text.find(good), good.size(), bad);
        EXPECT_THROW(FigureData::read(text), std::runtime_error) << good << " as " << bad;
    }
}

}  // namespace
}  // namespace engine
