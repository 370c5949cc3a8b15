/*
 * Drives touches, scrolling, layout groups and painting through a real window and engine, with
 * invented pointer events and frames of chosen length. A test builds boxes and buttons under one
 * canvas, raises events on the platform, lets time pass and compares the names that clicks have
 * logged. Much depends on timing: what has just appeared under a finger may not be tapped yet, so
 * tap() waits first and tapAtOnce() doesn't. The last tests make GL calls fail or hide the window,
 * and check what painting leaves out and how it recovers.
 */
#include "engine/ui/Ui.h"

#include <epoxy/gl.h>
#include <gmock/gmock.h>
#include <SDL.h>

#include "engine/core/Log.h"
#include "engine/gfx/Atlas.h"
#include "engine/gfx/Refused.h"
#include "engine/gfx/Renderer.h"
#include "engine/gfx/Window.h"
#include "engine/platform/Platform.h"
#include "engine/ui/Button.h"
#include "engine/ui/CameraEffect.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Groups.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Scroll.h"

using namespace engine;
using testing::ElementsAre;

namespace {

// A small window whose canvas has the same units as it has pixels, from its lower left corner.
struct UiTest : testing::Test {
    std::vector<std::string> log;
    Bag bag;
    // Window, renderer and engine are declared in the order in which they need each other. They
    // are destroyed in reverse, so the objects go before the renderer, and the renderer before its
    // window.
    Window window{"ui", 640, 360, false};
    Renderer renderer;
    Engine engine;
    Platform& platform = engine.add<Platform>();
    Ui& ui = engine.add<Ui>(platform, window, renderer);
    Object& sheet = engine.root().add("sheet");

    UiTest() {
        // Just the test of refused frames turns this on again.
        ui.isWatched = false;
        auto& canvas = sheet.add<Canvas>();
        auto& camera = engine.root().add("camera").add<Camera>();
        canvas.camera = &camera;
        canvas.reference = {640, 360};
        // No frame has run yet, so the canvas is fitted by hand before boxes are placed in it.
        canvas.fit();
    }

    // The place is measured from the parent's lower left corner, with y going up. Later siblings
    // lie above earlier ones, so the order of calls decides what covers what.
    Object& box(const std::string& name, Object& parent, Rect place) {
        Object& object = parent.add(name);
        object.layout = {{0, 0}, {0, 0}, {0, 0}, {place.x, place.y}, {place.w, place.h}};
        return object;
    }
    Button& button(const std::string& name, Object& parent, Rect place) {
        auto& made = box(name, parent, place).add<Button>();
        // A test may add a handler of its own with onClick(); this one still logs the name.
        made.onClick(bag, [this, name] { log.push_back(name); });
        return made;
    }
    // Its "yes" will lie over a button that asks.
    Object& closedDialog() {
        Object& dialog = box("dialog", sheet, {0, 0, 640, 360});
        button("yes", dialog, {0, 0, 100, 100});
        dialog.setActive(false);
        button("ask", sheet, {0, 0, 100, 100}).object().setSiblingIndex(0);
        return dialog;
    }
    void finger(PointerEvent::Kind kind, Vec2 at, int number = 0) {
        platform.pointer.raise({kind, number, at});
    }
    // Runs frames of 0.05 s. The small margin keeps a rounded sum that ends just short of the goal
    // from adding a frame: 0.3 s is six frames, not seven.
    void pass(double seconds) {
        for (double passed = 0; passed < seconds - 1e-6; passed += 0.05) engine.frame(0.05);
    }
    // Down and up come with no frame between them, so no time passes and nothing is painted
    // meanwhile.
    void tapAtOnce(Vec2 at) {
        finger(PointerEvent::Down, at);
        finger(PointerEvent::Up, at);
    }
    void tap(Vec2 at) {  // by somebody who looks first
        pass(0.6);
        tapAtOnce(at);
    }
};

}  // namespace

TEST_F(UiTest, TheTopmostIsTouchedAndShieldsWhatLiesBehind) {
    button("below", sheet, {0, 0, 200, 100});
    button("above", sheet, {100, 0, 100, 100});
    tap({50, 50});
    tap({150, 50});
    EXPECT_THAT(log, ElementsAre("below", "above"));

    // Drawn later by its order, though it stands first in the tree.
    Object& front = box("front", sheet, {0, 0, 200, 100});
    // First among its siblings it would lie beneath both buttons; the order of its SortGroup
    // overrides that. With 1 it covers them and swallows the tap, with -1 the tap reaches "below"
    // again.
    front.setSiblingIndex(0);
    front.add<SortGroup>().order = 1;
    front.add<TouchArea>();
    log.clear();
    tap({50, 50});
    EXPECT_TRUE(log.empty());
    front.get<SortGroup>()->order = -1;
    tap({50, 50});
    EXPECT_THAT(log, ElementsAre("below"));
}

TEST_F(UiTest, AMaskRaisedByTheFirstTapStopsTheSecondFinger) {
    Object& mask = box("mask", sheet, {0, 0, 640, 360});
    mask.add<TouchArea>();
    mask.setActive(false);
    button("first", sheet, {0, 0, 100, 100}).onClick(bag, [&] { mask.setActive(true); });
    button("second", sheet, {200, 0, 100, 100});
    // 9 is past the last sibling and brings the mask above the buttons, which were added after it.
    mask.setSiblingIndex(9);
    finger(PointerEvent::Down, {50, 50}, 1);
    finger(PointerEvent::Down, {250, 50}, 2);
    finger(PointerEvent::Up, {50, 50}, 1);
    // This finger went down before the mask was there, yet lifts after the first click has raised
    // it, and must not click.
    finger(PointerEvent::Up, {250, 50}, 2);
    EXPECT_THAT(log, ElementsAre("first"));
}

TEST_F(UiTest, LeavingTheGameIsNoTap) {
    button("held", sheet, {0, 0, 100, 100});
    finger(PointerEvent::Down, {50, 50});
    // A pause drops the fingers that are down, so the later lift belongs to no touch. The next
    // whole tap works as usual.
    platform.paused.raise();
    EXPECT_TRUE(ui.touches.fingers().empty());
    finger(PointerEvent::Up, {50, 50});
    EXPECT_TRUE(log.empty());
    tap({50, 50});
    EXPECT_THAT(log, ElementsAre("held"));
}

TEST_F(UiTest, QuickTapsMeanWhatLayThereBefore) {
    Object& dialog = box("dialog", sheet, {0, 0, 640, 360});
    dialog.add<TouchArea>();
    dialog.setActive(false);
    button("yes", dialog, {0, 0, 100, 100});
    Button& question = button("ask", sheet, {0, 0, 100, 100});
    question.onClick(bag, [&] { dialog.setActive(true); });
    Button& more = button("more", sheet, {200, 0, 100, 100});
    dialog.setSiblingIndex(9);

    tap({50, 50});
    // Each tap follows the one before by 0.45 s and prolongs the series: at 0.45, 0.9 and 1.35 s
    // after the dialog opened "yes" is still too soon. The fourth, at 1.8 s, counts.
    for (int i = 0; i < 3; ++i) {
        pass(0.45);
        EXPECT_TRUE(ui.touches.isTooSoon({60, 50}));
        tapAtOnce({60, 50});
    }
    EXPECT_THAT(log, ElementsAre("ask")) << "a series may last longer than the new is new";
    pass(0.45);
    tapAtOnce({60, 50});
    EXPECT_THAT(log, ElementsAre("ask", "yes")) << "though not for ever";

    dialog.setActive(false);
    // The dialog had covered this button as well, but it was there before and the taps went
    // elsewhere, so both count without a wait.
    tapAtOnce({250, 50});
    tapAtOnce({250, 50});
    EXPECT_THAT(log, ElementsAre("ask", "yes", "more", "more")) << "elsewhere, and what stays";

    log.clear();
    finger(PointerEvent::Down, {50, 50});
    // The button vanishes under the finger and another takes its place. Neither the lift nor a tap
    // right after it may click; after 0.6 s the new one can be tapped.
    question.object().setActive(false);
    button("beneath", sheet, {0, 0, 100, 100});
    pass(0.1);
    finger(PointerEvent::Up, {50, 50});
    tapAtOnce({50, 50});
    EXPECT_TRUE(log.empty()) << "what went while it was pressed";
    pass(0.6);
    tapAtOnce({50, 50});
    EXPECT_THAT(log, ElementsAre("beneath"));

    log.clear();
    more.onClick(bag, [&] { more.setText("less"); });
    // Gives setText() a label to change. The new wording makes the button count as new although it
    // hasn't moved, so the second tap is dropped.
    more.object().add("caption").add<Label>();
    tap({250, 50});
    tapAtOnce({250, 50});
    EXPECT_THAT(log, ElementsAre("more")) << "what looks the same and has another meaning";
}

TEST_F(UiTest, OneTapTooSoonMakesNoSeries) {
    Object& dialog = closedDialog();
    tap({50, 50});
    pass(0.3);
    dialog.setActive(true);  // the server has taken its time
    pass(0.3);
    // 0.3 s after the dialog came, but 0.6 s after the last tap, so it is dropped without starting
    // a series. The next, 0.6 s after the dialog came, already counts; had a series begun, it
    // would have been dropped too.
    tapAtOnce({50, 50});
    EXPECT_THAT(log, ElementsAre("ask"));
    pass(0.3);
    tapAtOnce({50, 50});
    EXPECT_THAT(log, ElementsAre("ask", "yes"));
}

TEST_F(UiTest, WhatHasComeInUnpaintedFramesIsNewOnceItIsPainted) {
    Object& dialog = closedDialog();
    Button& more = button("more", sheet, {200, 0, 100, 100});
    more.object().add("caption").add<Label>();
    auto tapAfter = [&](Vec2 place, const std::function<void()>& change) {
        tap(place);
        // The change happens in frames that aren't painted. At the second tap it is 0.6 s old but
        // has been visible for just 0.3 s, and the visible time is what counts.
        ui.isCatchingUp = true;
        change();
        pass(0.3);
        ui.isCatchingUp = false;
        pass(0.3);
        tapAtOnce(place);
    };
    tapAfter({50, 50}, [&] { dialog.setActive(true); });
    tapAfter({250, 50}, [&] { more.setText("less"); });
    EXPECT_THAT(log, ElementsAre("ask", "more"));
}

// At four a second, she gets each picture a frame late, and her tap waits for the next.
TEST_F(UiTest, WhatASlowMachineHasPaintedStaysNewForLonger) {
    Object& dialog = closedDialog();
    tap({50, 50});
    dialog.setActive(true);
    for (int i = 0; i < 2; ++i) {
        // Three frames make 0.75 s, more than the 0.6 s that are enough at 20 frames a second, yet
        // "yes" is still too new. After three more it takes the tap, hence i + 1 entries.
        for (int picture = 0; picture < 3; ++picture) engine.frame(0.25);
        tapAtOnce({50, 50});
        EXPECT_EQ(log.size(), i + 1u);
    }
}

TEST_F(UiTest, WhatIsHarmlessCountsOnceItsScreenIsKnown) {
    Object& below = box("below", sheet, {0, 0, 640, 360});
    Object& above = box("above", sheet, {0, 0, 640, 360});
    Button& close = button("close", below, {0, 0, 100, 100});
    Button& done = button("done", above, {0, 0, 100, 100});
    // Closing "above" uncovers "close" at the same place; that is the change which the loop below
    // measures.
    done.onClick(bag, [&] { above.setActive(false); });
    const Vec2 place{50, 50};
    auto open = [&](Object& dialog) {
        dialog.setActive(true);
        ui.touches.open(dialog, true);
    };
    open(below);
    open(above);
    pass(2);
    for (bool isHarmless : {true, false}) {
        close.isHarmless = isHarmless;
        for (bool isKnown : {false, true}) {
            SCOPED_TRACE(testing::Message() << isHarmless << isKnown);
            // Makes the screen below count as unknown again. Without this call it is known from
            // the round before.
            if (!isKnown) ui.touches.renew(below);
            tapAtOnce(place);
            pass(0.1);
            EXPECT_TRUE(ui.touches.isTooSoon(place)) << "the second half of a double tap";
            pass(0.2);
            // 0.3 s after the tap the place is free if the button is harmless and its screen
            // known; in the other three cases it takes until 0.6 s.
            EXPECT_EQ(ui.touches.isTooSoon(place), !isHarmless || !isKnown);
            pass(0.3);
            EXPECT_FALSE(ui.touches.isTooSoon(place));
            open(above);
            pass(2);
        }
    }

    above.setActive(false);
    done.isHarmless = true;
    close.onClick(bag, [&] { open(above); });
    log.clear();
    tap(place);
    // The loop above has left "close" not harmless. So the quick taps may press "done", which
    // uncovers "close", but must not press "close" again.
    for (int i = 0; i < 2; ++i) {
        pass(0.25);
        tapAtOnce(place);
    }
    EXPECT_THAT(log, ElementsAre("close", "done")) << "however she goes on tapping";
}

TEST_F(UiTest, AMessageLeavesWhatSheHasTappedAsItWas) {
    Object& message = box("message", sheet, {0, 0, 640, 360});
    auto& shade = message.add<TouchArea>();
    // Lets a tap end the message just 0.1 s after it appeared, where a dialog's button would still
    // be too new.
    shade.isPassing = true;
    shade.tapped.on(bag, [&](const Touch&) { message.setActive(false); });
    message.setActive(false);
    Button& take = button("take", sheet, {0, 0, 100, 100});
    take.onClick(bag, [&] { message.setActive(true); });
    message.setSiblingIndex(9);
    const Vec2 place{50, 50};
    for (int i = 0; i < 2; ++i) {
        // In the second round this follows directly on the tap that ended the message. "take"
        // counts at once, being what she had tapped there before.
        tapAtOnce(place);
        pass(0.1);
        tapAtOnce(place);  // ends the message
    }
    EXPECT_THAT(log, ElementsAre("take", "take"));

    take.object().setActive(false);
    // Takes the place of "take" and lies under the message. When the message goes, a button she
    // hasn't seen there appears, so the tap is dropped.
    button("buy", sheet, {0, 0, 100, 100}).object().setSiblingIndex(0);
    message.setActive(true);
    pass(1);
    message.setActive(false);
    tapAtOnce(place);
    EXPECT_THAT(log, ElementsAre("take", "take")) << "something else has come there";
}

TEST_F(UiTest, AMaskThatNobodySeesIsNothingNew) {
    Object& mask = box("mask", sheet, {0, 0, 640, 360});
    mask.add<TouchArea>().isUnseen = true;
    mask.setActive(false);
    button("more", sheet, {0, 0, 100, 100}).onClick(bag, [&] { mask.setActive(true); });
    mask.setSiblingIndex(9);
    for (int i = 0; i < 3; ++i) {
        tapAtOnce({50, 50});
        pass(0.1);
        // Falls on the mask and logs nothing. As the mask is unseen, neither its coming nor its
        // going makes the button new, so the next round's tap counts after 0.1 s.
        tapAtOnce({50, 50});
        mask.setActive(false);
        pass(0.1);
    }
    EXPECT_EQ(log.size(), 3u);
}

TEST_F(UiTest, NothingComesOfATouchThatADialogInterrupts) {
    auto& pager = box("pager", sheet, {0, 0, 300, 300}).add<ScrollView>();
    box("pages", pager.object(), {0, -600, 300, 900});
    struct Area : TouchTarget {
        std::vector<bool> ends;
        void onRelease(const Touch& touch) override { ends.push_back(touch.isLost); }
    };
    auto& area = box("area", sheet, {400, 0, 100, 100}).add<Area>();
    Object& dialog = box("dialog", sheet, {0, 0, 640, 360});
    button("yes", dialog, {500, 300, 100, 50});
    finger(PointerEvent::Down, {100, 100}, 1);
    finger(PointerEvent::Move, {100, 150}, 1);
    finger(PointerEvent::Down, {450, 50}, 2);
    finger(PointerEvent::Down, {550, 320}, 3);
    // Ends the touches on the pager and the area, which lie beneath the dialog, and leaves finger
    // 3 on its "yes" alone.
    ui.touches.endBeneath(dialog);
    Vec2 place = pager.position();
    finger(PointerEvent::Move, {100, 250}, 1);
    finger(PointerEvent::Up, {100, 250}, 1);
    finger(PointerEvent::Up, {450, 50}, 2);
    finger(PointerEvent::Up, {550, 320}, 3);
    pass(0.5);
    EXPECT_EQ(pager.position(), place);
    // One release, marked as lost: the finger's real lift afterwards brings no second one.
    EXPECT_THAT(area.ends, ElementsAre(true));
    EXPECT_THAT(log, ElementsAre("yes")) << "what lies above goes on";

    dialog.setActive(false);
    button("ask", sheet, {500, 300, 100, 50});
    dialog.setSiblingIndex(9);
    // Waits 0.6 s, so that "ask" is no longer new, and touches nothing that logs.
    tap({20, 20});  // elsewhere
    finger(PointerEvent::Down, {550, 320});
    dialog.setActive(true);
    // Ends the press on "ask" before its lift, so it clicks nothing. The repeated tap 0.2 s later
    // would hit "yes", which now lies there, and is dropped.
    ui.touches.endBeneath(dialog);
    finger(PointerEvent::Up, {550, 320});
    pass(0.2);
    tapAtOnce({550, 320});
    EXPECT_THAT(log, ElementsAre("yes")) << "she tries again, and means the same";

    // The tap on "ask" is 0.3 s old when the next one comes. Whether another finger still rests
    // elsewhere or has lifted in between must make no difference.
    for (bool isLifted : {false, true}) {
        SCOPED_TRACE(isLifted);
        log.clear();
        dialog.setActive(false);
        finger(PointerEvent::Down, {20, 20}, 1);  // and rests there
        pass(0.4);
        tap({550, 320});
        if (isLifted) finger(PointerEvent::Up, {20, 20}, 1);
        pass(0.1);
        dialog.setActive(true);
        ui.touches.endBeneath(dialog);
        pass(0.2);
        tapAtOnce({550, 320});
        EXPECT_THAT(log, ElementsAre("ask"));
        // In the second round this finger is already up, and the event has nothing to end.
        finger(PointerEvent::Up, {20, 20}, 1);
        pass(1);
    }
}

TEST_F(UiTest, EachThumbMeansWhatLayThereBefore) {
    Object& dialog = box("dialog", sheet, {0, 0, 640, 360});
    dialog.setActive(false);
    button("yes", dialog, {0, 0, 640, 360});
    button("ask", sheet, {0, 0, 640, 360});
    dialog.setSiblingIndex(9);
    const Vec2 left{50, 50}, right{550, 320};
    auto open = [&] {
        pass(0.1);
        dialog.setActive(true);
        ui.touches.endBeneath(dialog);
        pass(0.1);
    };
    // The left thumb's last tap is 0.3 s old when it taps again, and the right one has tapped
    // since. Both places must be remembered, not just the latest.
    tapAtOnce(left);
    pass(0.1);
    tapAtOnce(right);
    open();
    tapAtOnce(left);
    tapAtOnce(right);
    EXPECT_THAT(log, ElementsAre("ask", "ask")) << "in turns";

    dialog.setActive(false);
    log.clear();
    pass(2);
    finger(PointerEvent::Down, left, 1);
    pass(1);
    finger(PointerEvent::Down, right, 2);
    pass(0.2);
    finger(PointerEvent::Up, left, 1);
    pass(0.2);
    finger(PointerEvent::Up, right, 2);
    open();
    // 0.6 s after this thumb went down but 0.2 s after it lifted: the lift counts, and the other
    // thumb's lift in between must not take its place.
    tapAtOnce(right);
    EXPECT_THAT(log, ElementsAre("ask", "ask")) << "a slow tap, beside which the other lifts";
}

TEST_F(UiTest, ATallWindowMakesNoTallerFingers) {
    SDL_SetWindowSize(window.handle(), 360, 1440);
    button("first", sheet, {0, 0, 100, 60}).onClick(bag, [&] { sheet.child(0).setActive(false); });
    button("second", sheet, {0, 80, 100, 60});
    // The canvas now fits the width, so a unit is 360 / 640 = 0.5625 pixels, and (28, 17) is about
    // (50, 30), the middle of "first". (28, 62) is about (50, 110), the middle of "second", far
    // enough from the vanished button to be tapped after 0.3 s.
    tap({28, 17});
    pass(0.3);
    tapAtOnce({28, 62});
    EXPECT_THAT(log, ElementsAre("first", "second"));
}

TEST_F(UiTest, GroupsClipsAndSwitchesDecideWhoIsTouched) {
    Object& group = box("group", sheet, {0, 0, 100, 100});
    auto& canvasGroup = group.add<CanvasGroup>();
    Button& inner = button("inner", group, {0, 0, 300, 100});
    button("behind", sheet, {0, 0, 300, 100}).object().setSiblingIndex(0);

    // A group that isn't interactable still stops the touch, so "behind" gets nothing. Without
    // blocksTouches the touch goes through to it.
    canvasGroup.isInteractable = false;
    tap({50, 50});
    EXPECT_TRUE(log.empty());  // swallowed
    canvasGroup.isInteractable = true;
    canvasGroup.blocksTouches = false;
    tap({50, 50});
    canvasGroup.blocksTouches = true;
    group.add<Clip>();
    // The button is 300 wide but its group 100: once clipped, it answers at x 50 and no longer at
    // 200.
    tap({50, 50});
    tap({200, 50});  // cut off there
    inner.setInteractable(false);
    tap({50, 50});
    inner.setInteractable(true);
    inner.setEnabled(false);
    tap({50, 50});
    EXPECT_THAT(log, ElementsAre("behind", "inner", "behind"));
}

TEST_F(UiTest, ALabelIsPaleWhileItsButtonIsOff) {
    Button& plain = button("plain", sheet, {0, 0, 100, 50});
    auto& label = plain.object().add("label").add<Label>();
    const Color ink{0.2f, 0, 0, 1}, pale{0.5f, 0.5f, 0.5f, 1};
    label.setColor(ink);
    Button::Looks looks;
    looks.disabledOutline = looks.disabledColor = pale;
    plain.setLooks(looks);
    // Switched off twice on purpose: the second time must not take the pale colour for the label's
    // own, or ink would not come back.
    for (bool isOn : {false, false, true}) {
        plain.setInteractable(isOn);
        EXPECT_EQ(label.style().color, isOn ? ink : pale);
    }
}

TEST_F(UiTest, ADragScrollsAndIsNoTap) {
    Object& view = box("view", sheet, {0, 0, 300, 200});
    auto& scroll = view.add<ScrollView>();
    Object& content = box("content", view, {0, -400, 300, 600});
    button("cell", content, {0, 400, 300, 200});
    button("next", content, {0, 200, 300, 200});
    scroll.toTop();
    EXPECT_EQ(scroll.position().y, 1);
    finger(PointerEvent::Down, {100, 100});
    finger(PointerEvent::Move, {103, 102});  // a tremble
    finger(PointerEvent::Up, {103, 102});
    // A finger that moves by (3, 2) still taps.
    EXPECT_THAT(log, ElementsAre("cell"));

    finger(PointerEvent::Down, {100, 50});
    // Drags the content up by 130 of the 400 units it can scroll, which brings "next" under (100,
    // 100). About 1 - 130 / 400 = 0.68 remains, well under the 0.85 asked for below.
    for (float y = 60; y <= 180; y += 10) {
        finger(PointerEvent::Move, {100, y});
        engine.frame(1 / 30.0);
    }
    finger(PointerEvent::Up, {100, 180});
    EXPECT_EQ(log.size(), 1u);
    tapAtOnce({100, 100});
    EXPECT_THAT(log, ElementsAre("cell", "next")) << "what she has brought there herself";
    EXPECT_LT(scroll.position().y, 0.85f);
    float released = scroll.position().y;
    // Three seconds, enough for the glide to come to rest.
    for (int i = 0; i < 90; ++i) engine.frame(1 / 30.0);
    EXPECT_LT(scroll.position().y, released);  // it went on for a while
    EXPECT_FALSE(scroll.isMoving());

    scroll.toTop();
    // Both thumbs drag in turn and the second takes over. From then on the first one's movement
    // changes nothing.
    for (auto [thumb, y] : {std::pair(1, 150.f), {2, 50.f}}) {
        finger(PointerEvent::Down, {100, y}, thumb);
        finger(PointerEvent::Move, {100, y + 20}, thumb);
    }
    finger(PointerEvent::Move, {100, 90}, 2);
    float scrolled = scroll.position().y;
    finger(PointerEvent::Move, {100, 171}, 1);  // it only rests there
    EXPECT_EQ(scroll.position().y, scrolled);
}

TEST_F(UiTest, LongPressAndPinch) {
    struct Target : TouchTarget {
        int presses = 0, taps = 0;
        float size = 1;
        // Returning true claims the press, so the lift after it is no tap. 31 frames last a little
        // over a second.
        bool onLongPress(const Touch&) override { return ++presses > 0; }
        void onTap(const Touch&) override { ++taps; }
        bool wantsPinch() const override { return true; }
        void onPinch(float factor, Vec2) override { size *= factor; }
    };
    auto& target = box("target", sheet, {0, 0, 640, 360}).add<Target>();
    finger(PointerEvent::Down, {100, 100});
    for (int i = 0; i < 31; ++i) engine.frame(1 / 30.0);
    finger(PointerEvent::Up, {100, 100});
    EXPECT_EQ(target.presses, 1);
    EXPECT_EQ(target.taps, 0);

    finger(PointerEvent::Down, {200, 100}, 1);
    finger(PointerEvent::Down, {300, 100}, 2);
    finger(PointerEvent::Move, {350, 100}, 2);
    finger(PointerEvent::Move, {150, 100}, 1);
    finger(PointerEvent::Up, {150, 100}, 1);
    finger(PointerEvent::Up, {350, 100}, 2);
    // The distance goes from 100 to 150 to 200, so the factors 1.5 and 4 / 3 multiply to 2.
    EXPECT_FLOAT_EQ(target.size, 2);
    EXPECT_EQ(target.taps, 0);
}

TEST_F(UiTest, GroupsPlaceTheirChildrenAndGrowWithThem) {
    Object& column = box("column", sheet, {0, 0, 200, 100});
    auto& group = column.add<Group>(Group::Kind::Column);
    group.gap = {0, 10};
    group.padding = {5, 5, 5, 5};
    group.align = {0, 0};
    group.fitsHeight = true;
    Object& a = box("a", column, {0, 0, 50, 40});
    Object& hidden = box("hidden", column, {0, 0, 50, 400});
    Object& b = box("b", column, {0, 0, 80, 20});
    hidden.setActive(false);
    group.arrange();
    // 5 + 40 + 10 + 20 + 5 = 80; the hidden child takes neither height nor gap. The first child is
    // on top, at 80 - 5 - 40 = 35.
    EXPECT_EQ(column.size(), Vec2(200, 80));
    EXPECT_EQ(a.localPosition(), Vec3(5, 35));
    EXPECT_EQ(b.localPosition(), Vec3(5, 5));

    group.kind = Group::Kind::Grid;
    group.columns = 2;
    group.arrange();
    // a is 40 high and b 20, so their upper edges are level.
    EXPECT_EQ(a.localPosition().y, b.localPosition().y - 20);  // one line; by their lower edges
    EXPECT_GT(b.localPosition().x, a.localPosition().x);
}

TEST_F(UiTest, TheWheelScrollsWhereADragCould) {
    auto& across = box("across", sheet, {0, 0, 400, 300}).add<ScrollView>();
    across.axis = ScrollView::Axis::Horizontal;
    Object& wide = box("wide", across.object(), {0, 0, 2000, 300});
    auto& down = box("down", wide, {0, 0, 200, 300}).add<ScrollView>();
    Object& rows = box("rows", down.object(), {0, -700, 200, 1000});
    button("row", rows, {0, 500, 200, 500});
    button("last", rows, {0, 0, 200, 500});
    auto turn = [&](Vec2 at, float notches, int frames = 30) {
        platform.wheel.raise({at, {0, notches}});
        for (int i = 0; i < frames; ++i) engine.frame(1 / 30.0);
    };
    tapAtOnce({100, 100});
    turn({100, 100}, -2);
    // The rows can scroll 1000 - 300 = 700 units. Two notches took 0.4 of that, 280 units or 140
    // each.
    EXPECT_NEAR(down.position().y, 0.6f, 0.001f);
    // The third notch lifts the border between "row" and "last" from 80 towards 220, past the
    // pointer at 100. The click after 0.3 s counts although "last" has just come there.
    turn({100, 100}, -1, 9);
    tapAtOnce({100, 100});
    EXPECT_THAT(log, ElementsAre("row", "last")) << "a mouse stays where it is";
    turn({100, 100}, -50);
    EXPECT_NEAR(rows.localPosition().y - down.object().rect().y, 0, 0.01f) << "at its end";
    EXPECT_EQ(across.position().x, 0);

    Object& mask = box("mask", sheet, {0, 0, 640, 360});
    mask.add<TouchArea>();
    turn({100, 100}, 2);
    mask.setActive(false);
    finger(PointerEvent::Down, {100, 100});
    turn({100, 100}, 2);
    finger(PointerEvent::Cancel, {100, 100});
    EXPECT_NEAR(down.position().y, 0, 0.001f) << "not under a mask, nor under a finger";

    // Right of the inner view, which is 200 wide. Here the same vertical turn moves the horizontal
    // view.
    turn({300, 100}, -1);
    EXPECT_GT(across.position().x, 0);
}

TEST_F(UiTest, PicturesGiveTheirPlacesBackWhileNothingIsDrawn) {
    std::vector<uint32_t> pixels(Atlas::kLargest * Atlas::kLargest);
    for (int i = 0; i < 12; ++i) {  // a page holds nine
        // The returned picture is dropped at once. If its place weren't given back, the tenth
        // would need a second page.
        renderer.atlas().add(pixels, Atlas::kLargest, Atlas::kLargest);
        engine.frame(1 / 30.0);
    }
    EXPECT_EQ(renderer.atlas().pages(), 1u);
}

TEST_F(UiTest, AFrameThatTheDriverRefusesIsLeftOutAndTapsWaitForTheNext) {
    std::vector<std::string> errors;
    LogListener listener([&](LogLevel, const std::string& line) { errors.push_back(line); });
    button("seen", sheet, {0, 0, 100, 100}).object().add<Image>();
    ui.isWatched = true;
    tap({50, 50});
    {
        // While this lives, mapping a buffer fails and no frame can be finished. It ends with the
        // block.
        Refused noBuffers(epoxy_glMapBufferRange);
        finger(PointerEvent::Down, {50, 50});
        pass(1);
        EXPECT_NEAR(ui.refusedFor(), 1, 1e-6);
        finger(PointerEvent::Up, {50, 50});
        ui.isCatchingUp = true;
        pass(1);
        // 0 is no valid capability, so GL records an error. Still, just one line may be logged for
        // the whole stretch.
        glEnable(0);  // an error that the driver would tell
        EXPECT_NEAR(ui.refusedFor(), 2, 1e-6) << "an unpainted frame shows nothing either";
        ui.isCatchingUp = false;
        tap({50, 50});
    }
    EXPECT_EQ(errors.size(), 1u);
    EXPECT_THAT(log, ElementsAre("seen"));
    engine.frame(0.05);
    EXPECT_EQ(ui.refusedFor(), 0);
    // One quad for the one image: what the refused frames had gathered must not pile up.
    EXPECT_EQ(renderer.lastFrame().quads, 1) << "nothing is left of the frames before";
    tapAtOnce({50, 50});
    EXPECT_THAT(log, ElementsAre("seen")) << "what has come meanwhile is new to her";
    tap({50, 50});
    EXPECT_THAT(log, ElementsAre("seen", "seen"));
}

TEST_F(UiTest, AnEffectThatGetsNoTargetIsLeftOut) {
    struct Dark : CameraEffect {
        void draw(Renderer& renderer, const std::shared_ptr<Texture>& picture,
                  RenderTarget* target) override {
            renderer.begin({{}, picture->size(), {0, 0, 640, 360}}, target, Color{0, 0, 0});
        }
    };
    int told = 0;
    LogListener listener([&](LogLevel, const std::string&) { ++told; });
    sheet.get<Canvas>()->camera->object().add<Dark>();
    box("light", sheet, {0, 0, 640, 360}).add<Image>();
    // paint() is called here without an engine frame, so the stage has to be filled first.
    ui.stage.gather(engine.root());
    // Made before framebuffers are refused, so that this one is complete and the effect's alone
    // fails.
    RenderTarget target(640, 360);
    auto colourAfter = [&](int frames) {
        for (int frame = 0; frame < frames; ++frame) ui.paint(&target);
        return target.read().at(320, 180);
    };
    {
        Refused noTargets(epoxy_glCheckFramebufferStatus);
        // With the effect left out the white image shows. 400 failed paints log a single message.
        EXPECT_EQ(colourAfter(400), 0xffffffff);
        EXPECT_EQ(told, 1);
    }
    EXPECT_NE(colourAfter(400), 0xffffffff) << "it is tried again";
}

TEST(HiddenWindow, IsNotDrawnInto) {
    struct Counter : Component {
        int frames = 0, paints = 0;
        void onUpdate(const Tick&) override { ++frames; }
        void onPaint(Painter&, const Rect&) override { ++paints; }
    };
    Window window{"seen", 320, 180};
    Renderer renderer;
    Engine engine;
    engine.add<Ui>(engine.add<Platform>(), window, renderer);
    Object& sheet = engine.root().add("sheet");
    sheet.add<Canvas>().camera = &engine.root().add("camera").add<Camera>();
    auto& counter = sheet.add("counter").add<Counter>();
    for (auto change : {SDL_ShowWindow, SDL_HideWindow, SDL_ShowWindow}) {
        change(window.handle());
        engine.frame(1 / 30.0);
    }
    EXPECT_EQ(counter.frames, 3);
    // The hidden window skips painting in the second frame, while updates go on in all three.
    EXPECT_EQ(counter.paints, 2);
}
