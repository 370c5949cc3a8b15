/*
 * Tries out widgets of the shell inside a dialog: toggles and their groups, changes of material,
 * opening animations and particles. A test registers the dialog with its layout, has it opened,
 * and then takes widgets by their ids to work on them directly or through taps.
 */
#include "engine/gfx/Material.h"
#include "engine/sprites/ParticleSystem.h"
#include "shell/animation/WindowAnimations.h"
#include "shell/ShellFixture.h"
#include "shell/widgets/CustomToggle.h"
#include "shell/widgets/ObjectGrayScale.h"
#include "shell/widgets/ReplaceImageMaterial.h"

using namespace game;

namespace {

struct Widgets : testing::Test, ShellFixture {
    Widgets() : ShellFixture(320, 180) {}

    // Returns as soon as the dialog exists, which may be in the middle of its opening. Tests that
    // need it finished wait for "DialogA" afterwards.
    void open(const std::string& layout) {
        addScreen<ScreenBase>("DialogA", layout);
        screens.AddDialog("DialogA");
        pilot.waitFor("the dialog", [&] { return screens.GetOpenDialog("DialogA"); });
    }
    // The id has to be in the layout, on an object that carries a T.
    template <class T>
    T& widget(const char* id) {
        return *screens.GetScreenBase("DialogA")->object().findByName(id)->get<T>();
    }
};

}  // namespace

TEST_F(Widgets, OneToggleOfAGroupIsOn) {
    open(R"(<Screen>
        <CustomToggleGroup id="group" anchor="stretch">
            <CustomToggle id="a" pos="-400 0" size="200 200" onbutton="onA"><Box id="onA"/></CustomToggle>
            <CustomToggle_UseButton id="b" button="buttonB"><Button id="buttonB" size="200 200"/></CustomToggle_UseButton>
        </CustomToggleGroup>
        <CustomToggle_UseCustomButton id="alone" pos="400 0" button="buttonC">
            <CustomButton id="buttonC" size="200 200"/>
        </CustomToggle_UseCustomButton>
    </Screen>)");
    waitFor("DialogA");
    auto& group = widget<CustomToggleGroup>("group");
    auto &a = widget<CustomToggle>("a"), &b = widget<CustomToggle>("b");
    // Reads as the group's index, then whether a is on, whether its onbutton object is active, and
    // whether b is on. "0:110" is the first toggle on with its picture showing.
    auto state = [&] {
        return text(group.GetToggleOn(), ":", a.isOn(), a.onbutton->isActive(), b.isOn());
    };
    group.SetToggleOn(1);
    EXPECT_EQ(state(), "1:001") << "before it is initialised";
    // The index given here replaces the choice made before.
    group.Initialize(0);
    EXPECT_EQ(state(), "0:110");
    pilot.tap("buttonB");
    // The second tap on a toggle that is on leaves it on, so the group isn't left without a
    // choice.
    pilot.tap("buttonB");
    EXPECT_EQ(state(), "1:001");
    // Set past the group's own method, the toggle still has to turn the other one off.
    a.setOn(true);
    EXPECT_EQ(state(), "0:110");

    auto& alone = widget<CustomToggle>("alone");
    // Without a group there is nobody else to initialise it.
    alone.Initialize();
    pilot.tap("buttonC");
    EXPECT_TRUE(alone.isOn());
}

TEST_F(Widgets, ChangeTheirMaterials) {
    open(R"(<Screen>
        <ReplaceImageMaterial id="replaced"/>
        <CustomButton id="button" style="primary" gray="true"/>
        <ObjectGrayScale id="around" gray="false"><Image id="inside"/></ObjectGrayScale>
    </Screen>)");
    auto& replacer = widget<ReplaceImageMaterial>("replaced");
    replacer.ReplaceMaterial = Material::additive();
    pilot.play(0.1);
    EXPECT_EQ(widget<Image>("replaced").material, Material::additive());
    // Disabling takes the material back at once, without a frame in between.
    replacer.setEnabled(false);
    EXPECT_EQ(widget<Image>("replaced").material, nullptr);

    EXPECT_EQ(widget<Image>("button").material, ObjectGrayScale::material());
    // Set on the parent, it reaches the image inside.
    widget<ObjectGrayScale>("around").SetGrayScale(true);
    EXPECT_EQ(widget<Image>("inside").material, ObjectGrayScale::material());
}

TEST_F(Widgets, AnimationsGoOnFromWhatTheyFind) {
    open(R"(<Screen open="opening">
        <CustomWindowAnimation id="opening">
            <WindowPosition target="panel" from="900 0" to="200 0" delay="1" duration="1"/>
            <WindowPosition target="panel" from="0 0" to="100 0" duration="0.5" ease="OutCirc"/>
            <WindowAlpha target="panel" from="0" to="1" duration="1"/>
            <WindowScale target="panel" from="0.5" to="1" delay="1" duration="0.1"/>
        </CustomWindowAnimation>
        <Box id="panel"/>
    </Screen>)");
    auto& panel = widget<CanvasGroup>("panel");
    // The scale takes its starting value right away, although its animation is delayed by a
    // second.
    EXPECT_EQ(panel.object().scale, Vec3(0.5f, 0.5f, 1));
    EXPECT_NEAR(panel.alpha, 0, 0.05);
    pilot.play(1.5);
    // The undelayed movement ends at 100 after half a second. The delayed one starts at 1 from
    // there, not from its own 900, and halfway to 200 it stands at 150.
    EXPECT_NEAR(panel.object().layout.position.x, 150, 5);
    // The opening lasts as long as its longest animation, 1 + 1 seconds, so it is still running at
    // 1.5.
    EXPECT_FALSE(screens.GetScreenBase("DialogA")->IsFadeInEnded);
    waitFor("DialogA");
    EXPECT_EQ(panel.object().layout.position.x, 200);
}

TEST_F(Widgets, ParticlesThatStartWithTheLoadPlayWhenShown) {
    struct Sparkling : ScreenBase {
        void onCreate() override {
            // Added while the screen is being created, so the start comes before the dialog is
            // shown.
            object().add("sparks").add<ParticleSystem>().playsAtStart = true;
        }
    };
    addScreen<Sparkling>("DialogA", "<Screen/>");
    screens.AddDialog("DialogA");
    waitFor("DialogA");
    EXPECT_TRUE(widget<ParticleSystem>("sparks").isPlaying());
}
