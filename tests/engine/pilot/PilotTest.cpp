/*
 * Checks which flaws Pilot finds in a picture of a page: texts that overflow or are cut, ids shown
 * as text, failed pictures, cut faces and buttons whose middle can't be reached. The fixture sets
 * up a whole engine with a window and one empty page. Small helpers put a single widget on it, and
 * look() takes a picture and turns the FlawedPicture thrown into text, empty if there was none.
 * The first test goes through a table of small pages, the second checks the file written and the
 * flaws excused by name.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/gfx/Renderer.h"
#include "engine/gfx/Window.h"
#include "engine/io/TemporaryFolder.h"
#include "engine/pilot/Pilot.h"
#include "engine/platform/Platform.h"
#include "engine/text/MissingTexts.h"
#include "engine/text/TextFixture.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Scroll.h"

using namespace engine;
using testing::HasSubstr;

namespace {

// Wider than the 200 units of a usual label and the 300 of the frame, but it fits into 600.
constexpr const char* kLong = "とても長くて枠に入らない文";

// An empty page of 1920 x 1080 units in a small window with a notch on its left.
struct PilotsEye : testing::Test {
    PilotsEye() {
        // In the window's pixels. 640 pixels show 1920 units, 3 to a pixel, so the notch covers
        // the leftmost 120 units.
        platform.safeMargins.left = 40;
        auto& canvas = page.add<Canvas>();
        canvas.camera = &engine.root().add("camera").add<Camera>();
    }
    // Noted texts are kept outside the fixture, so CANCEL would still count as an id in the next
    // test if it weren't forgotten.
    ~PilotsEye() override {
        engine.clear();
        forgetMissingTexts();
    }

    static Object& box(Object& parent, const char* name, Vec2 size, Vec2 position = {}) {
        Object& object = parent.add(name);
        object.setSize(size);
        object.layout.position = position;
        return object;
    }
    static Label& label(Object& parent, const char* text, Vec2 size = {200, 40}, Vec2 at = {}) {
        auto& label = box(parent, "it", size, at).add<Label>();
        label.setText(text);
        return label;
    }
    static Image& failed(Object& parent, Vec2 at = {}) {
        auto& image = box(parent, "it", {50, 50}, at).add<Image>();
        // Set by hand, so that no file has to be loaded and fail.
        image.failedPicture = "girl.png";
        return image;
    }
    // Her face is the middle of it.
    static void girl(Object& parent, Vec2 at = {}) {
        auto& image = box(parent, "it", {200, 200}, at).add<Image>();
        // An empty sprite will do: the findFace given below asks just whether there is one.
        image.sprite = std::make_shared<Sprite>();
    }
    static void button(Object& parent, Vec2 at) { box(parent, "it", {200, 80}, at).add<Button>(); }
    // Gives back the object it was given, as scrolled() does, so that the helpers can be nested in
    // one expression.
    static Object& clipped(Object& object) { return object.add<Clip>().object(); }
    static Object& scrolled(Object& object, ScrollView::Axis axis) {
        clipped(object).add<ScrollView>().axis = axis;
        return object;
    }

    // What the pilot says of the page.
    std::string look(const std::vector<std::string>& onPurpose = {}) {
        try {
            pilot.takePicture(folder / "page.png", onPurpose);
            return "";
        } catch (const FlawedPicture& flaws) {
            return flaws.what();
        }
    }

    // The order of these members matters: the window comes before the renderer and the pilot, and
    // the engine before the parts added to it. They are destroyed in reverse.
    TemporaryFolder folder;
    Window window{"pilot", 640, 360, false};
    Renderer renderer;
    Engine engine;
    Platform& platform = engine.add<Platform>();
    Fonts& fonts = engine.add<Fonts>(TextFixture::kFiles, [this](auto pixels, int w, int h) {
        return renderer.atlas().add(pixels, w, h);
    });
    Ui& ui = engine.add<Ui>(platform, window, renderer);
    Pilot pilot{window};
    Object& page = engine.root().add("page");
};

}  // namespace

TEST_F(PilotsEye, SeesWhatAPersonWouldAndNothingElse) {
    using enum ScrollView::Axis;
    // CANCEL looks like a common word and counts as an id because it is noted here. MY_SHOP is
    // found without that.
    noteMissingText("CANCEL");
    pilot.findFace = [](const Object& object) -> std::optional<Rect> {
        auto* image = object.get<Image>();
        if (!image || !image->sprite) return std::nullopt;
        // In fractions of the picture, its middle half: for a girl of 200 x 200 a face of 100 x
        // 100, reaching 50 units from her centre each way.
        return Rect{0.25f, 0.25f, 0.5f, 0.5f};
    };
    struct Case {
        // An empty flaw means that the picture must pass. The space that ends "the id CANCEL "
        // makes sure that the id is named without the 3回 after it.
        const char *name, *flaw;
        void (*build)(Object& frame);
    };
    // Positions are from the centre, up being positive; the page ends at 960 and 540, the frame at
    // 150 and 100. A girl at -480 has her face from -530 to -430, still in the window; at -500 it
    // reaches -550 and is cut. In the pager, -60 puts the face down to -110, past the frame, and
    // no sideways scrolling brings it back, whereas one at 300 to the side is simply on another
    // page. A button at -860 is 100 units from the left edge, under the notch's 120; at -820 it is
    // 140 away.
    const Case cases[] = {
        {"too wide", "leaves its rectangle", [](Object& o) { label(o, kLong); }},
        {"too high", "leaves its rectangle", [](Object& o) { label(o, kLong).setWraps(true); }},
        {"too wide for its row", "leaves its rectangle",
         [](Object& o) { label(scrolled(o, Vertical), kLong); }},
        {"as high as its letters", "", [](Object& o) { label(o, "短い", {200, 30}); }},
        {"on a point", "", [](Object& o) { label(o, "短い", {0, 0}); }},
        {"too wide from a point", "of 300 x 200", [](Object& o) { label(o, kLong, {0, 0}); }},
        {"shrunk", "", [](Object& o) { label(o, kLong).setOverflow(Label::Overflow::Shrink); }},
        {"running", "", [](Object& o) { label(clipped(o), kLong).isRunning = true; }},
        {"cut", "is cut off", [](Object& o) { label(clipped(o), kLong, {600, 40}); }},
        {"cut by the window", "is cut off",
         [](Object& o) { label(o, kLong, {600, 40}, {1000, 0}); }},
        {"scrolling", "", [](Object& o) { label(scrolled(o, Horizontal), kLong, {600, 40}); }},
        {"scrolling the other way", "is cut off",
         [](Object& o) { label(scrolled(o, Vertical), kLong, {600, 40}); }},
        {"clear", "", [](Object& o) { label(o, kLong).setAlpha(0); }},
        {"hidden", "", [](Object& o) { label(o, kLong).object().setActive(false); }},
        {"clipped away", "", [](Object& o) { label(clipped(o), kLong, {200, 40}, {0, 300}); }},

        {"an id", "the id MY_SHOP ", [](Object& o) { label(o, "MY_SHOP"); }},
        {"an id of one word", "the id CANCEL ", [](Object& o) { label(o, "CANCEL3回"); }},
        {"a placeholder's id", "the id CANCEL ",
         [](Object& o) { box(o, "it", {200, 60}).add<InputField>().placeholder = "CANCEL"; }},
        {"a word", "", [](Object& o) { label(o, "CANCELED"); }},

        {"a failed picture", "the picture girl.png", [](Object& o) { failed(o); }},
        {"one clipped away", "", [](Object& o) { failed(clipped(o), {0, 300}); }},
        {"one faded out", "",
         [](Object& o) {
             failed(o);
             // The image itself stays opaque; the group above it hides it.
             o.add<CanvasGroup>().alpha = 0;
         }},

        {"a girl with her feet below the window", "", [](Object& o) { girl(o, {0, -480}); }},
        {"with her chin there", "the face is cut off", [](Object& o) { girl(o, {0, -500}); }},
        {"sunk into her pager", "the face is cut off",
         [](Object& o) { girl(scrolled(o, Horizontal), {0, -60}); }},
        {"gone in it", "the face is cut off",
         [](Object& o) { girl(scrolled(o, Horizontal), {0, -300}); }},
        {"on the next page", "", [](Object& o) { girl(scrolled(o, Horizontal), {300, 0}); }},
        {"on one that is coming", "", [](Object& o) { girl(scrolled(o, Horizontal), {150, 0}); }},
        {"in a list", "", [](Object& o) { girl(scrolled(o, Vertical), {0, -60}); }},

        {"under the notch", "the button's middle", [](Object& o) { button(o, {-860, 0}); }},
        {"beside it", "", [](Object& o) { button(o, {-820, 0}); }},
        {"out of the window", "the button's middle", [](Object& o) { button(o, {0, 700}); }},
        {"in a list", "",
         [](Object& o) {
             // The list fills the page, so the button's middle at -560 lies 20 units below the
             // edge at -540, where scrolling can reach it.
             o.setSize({1920, 1080});
             button(scrolled(o, Vertical), {0, -560});
         }},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.name);
        page.destroyChildren();
        pilot.play(0.1);
        c.build(box(page, "frame", {300, 200}));
        if (*c.flaw) {
            // The path shows that the flaw is laid to the widget itself and not to its frame.
            EXPECT_THAT(look(), testing::AllOf(HasSubstr("page/frame/it: "), HasSubstr(c.flaw)));
        } else {
            EXPECT_EQ(look(), "");
        }
    }
}

TEST_F(PilotsEye, WritesThePictureAndTellsAllButWhatIsMeant) {
    label(box(page, "first", {300, 200}), kLong);
    failed(box(page, "second", {300, 200}));
    pilot.play(0.1);
    EXPECT_THAT(look(), testing::AllOf(HasSubstr("first/it"), HasSubstr("second/it")));
    // The picture is there although takePicture threw.
    EXPECT_TRUE(std::filesystem::exists(folder / "page.png"));
    EXPECT_THAT(look({"first"}),
                testing::AllOf(Not(HasSubstr("first/it")), HasSubstr("second/it")));
    // A name excuses what is beneath it, as "first" does for first/it, or one object by its path
    // from the page.
    EXPECT_EQ(look({"first", "second/it"}), "");
}
