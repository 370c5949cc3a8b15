/*
 * Loads pages of widgets from XML into a program whose window stays hidden, takes a picture of
 * each and then works the widgets through the pilot as a player would. A test calls show() first,
 * which builds a camera and a canvas and puts the page on it. Each picture is also a check, since
 * keep() fails if the log has had anything but plain information up to then. Those lines are not
 * cleared, so an early error fails the later pictures of the same test too.
 */
#include <gmock/gmock.h>
#include <SDL.h>

#include <cstring>
#include <filesystem>

#include "engine/app/App.h"
#include "engine/core/Log.h"
#include "engine/pilot/Pilot.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Scroll.h"
#include "engine/ui/Slider.h"

using namespace engine;

namespace {

// Every widget in every state and style, on a few pages. The pictures stay in build/.../gallery.
struct Gallery : testing::Test {
    App app{options()};
    // Built from the app's window, so it has to stay below the app; likewise the list of errors
    // stands above the listener that writes to it.
    Pilot pilot{app.window};
    Object* page = nullptr;
    std::vector<std::string> errors;
    LogListener listener{[this](LogLevel level, const std::string& line) {
        if (level != LogLevel::Info) errors.push_back(line);
    }};

    static App::Options options() {
        App::Options options;
        options.title = "gallery";
        options.isVisible = false;
        return options;
    }
    Gallery() {
        app.layouts.registerWidget<Button>("CustomButton").extends<Button>();
        std::filesystem::create_directories(App::besideProgram("gallery"));
    }

    void show(const std::string& name) {
        Object& eye = app.engine.root().add("camera");
        Object& sheet = app.engine.root().add("canvas");
        auto& canvas = sheet.add<Canvas>();
        canvas.camera = &eye.add<Camera>();
        canvas.fit();
        page = &app.layouts.load("gallery/" + name + ".xml")->instantiate(sheet);
        pilot.play(0.1);
        keep(name);
    }
    void keep(const std::string& name) {
        pilot.takePicture(App::besideProgram("gallery/" + name + ".png"));
        EXPECT_THAT(errors, testing::IsEmpty());
    }
    template <class T>
    T& widget(const std::string& name) {
        return *pilot.find(name)->get<T>();
    }
};

}  // namespace

TEST_F(Gallery, Buttons) {
    show("Buttons");
    int clicks = 0;
    Bag bag;
    widget<Button>("pressed").onClick(bag, [&] { ++clicks; });
    pilot.tap("pressed");
    pilot.tap("pressed");
    EXPECT_EQ(clicks, 2);
    pilot.tap("checked");
    EXPECT_FALSE(widget<Toggle>("checked").isOn());
    keep("Buttons_used");
}

TEST_F(Gallery, Texts) {
    show("Texts");
}

TEST_F(Gallery, Fields) {
    show("Fields");
    auto& name = widget<InputField>("name");
    pilot.tap("name");
    pilot.type("さくら市長と花ざかりの街の仲間たち");
    EXPECT_EQ(name.text(), "さくら市長と花ざかりの街");  // 12 characters fit
    // Deletes 街 and goes back before の, so the star comes in as the eleventh of twelve characters.
    pilot.press(SDLK_BACKSPACE);
    pilot.press(SDLK_LEFT);
    pilot.type("★");
    EXPECT_EQ(name.text(), "さくら市長と花ざかり★の") << name.text();
    pilot.tap("filled");
    EXPECT_FALSE(name.hasFocus());
    // The second point and the x are refused, which leaves -12.5 and 3.
    pilot.type("-12.5.x3");
    pilot.press(SDLK_HOME);
    pilot.type("4");  // not before the minus
    EXPECT_EQ(widget<InputField>("filled").text(), "-12.53");
    pilot.tap("letter");
    pilot.type("みなさん、");
    pilot.press(SDLK_RETURN);
    pilot.type("今日もおつかれさま！");
    // What was being composed stays, whether she goes to another window or field.
    app.platform.composing.raise({"また", 2});
    app.platform.keysLost.raise();
    // また was kept when the keys were lost, so this is a new piece; it is kept when another field
    // is tapped.
    app.platform.composing.raise({"ね", 1});
    pilot.tap("name");
    EXPECT_EQ(widget<InputField>("letter").text(), "みなさん、\n今日もおつかれさま！またね");

    // An input method may hand over once more what was composed in the field that she has left.
    std::string before = name.text();
    SDL_Event late{.type = SDL_TEXTINPUT};
    std::strcpy(late.text.text, "またね");
    // Queued before typing stops, so it belongs to the field that was left and must be dropped
    // when typing starts again.
    SDL_PushEvent(&late);
    app.platform.stopTyping();
    app.platform.startTyping({});
    pilot.play(0.1);
    EXPECT_EQ(name.text(), before);
    app.platform.composing.raise({"まちはきれい", 2, 4});
    keep("Fields_composing");
    // An empty piece ends the composing, or the next tap could keep what was there for the
    // picture.
    app.platform.composing.raise({"", 0});

    // The back key doesn't lose what she has typed, even if it was cut when she left the field.
    pilot.tap("letter");
    name.setText("");
    Bag cutting;
    // Cuts さくら to さく when it is taken over on leaving the field. Escape must afterwards give up
    // the focus and keep the cut text.
    name.onChange(cutting, [&](const std::string&) { name.setText("さく"); });
    pilot.tap("name");
    app.platform.composing.raise({"さくら", 3});
    pilot.tap("letter");
    pilot.tap("name");
    pilot.press(SDLK_ESCAPE);
    EXPECT_FALSE(name.hasFocus());
    EXPECT_EQ(name.text(), "さく");
    cutting.clear();

    auto& list = widget<ScrollView>("list");
    EXPECT_EQ(list.position().y, 1);
    pilot.drag("list", {0, 200});
    // The list may go on moving after the drag, so its position is read two seconds later.
    pilot.play(2);
    EXPECT_LT(list.position().y, 0.6f);
    double volume = widget<Slider>("volume").value();
    pilot.drag("volume", {100, 0});
    EXPECT_NE(widget<Slider>("volume").value(), volume);
    keep("Fields_used");

    // Under the sanitizers: fields may be too small for their caret.
    for (const char* field : {"name", "letter"}) widget<InputField>(field).object().setSize({1, 1});
    app.ui.isWatched = true;
    pilot.play(pilot.frameTime);
}

TEST_F(Gallery, Message) {
    show("Message");
    int yes = 0;
    Bag bag;
    // Tapped twice and counted once, unlike onClick, which counts both taps in Buttons.
    widget<Button>("yes").onFirstClick(bag, [&] { ++yes; });
    pilot.tap("yes");
    pilot.tap("yes");
    EXPECT_EQ(yes, 1);
}
