/*
 * Checks the tree of objects and the life of their components: when hooks run, what destroying
 * does in the middle of a call, how objects are searched, replaced and placed. A recorder writes
 * its hooks into a shared list, from which the tests read the order of events. Frames are run by
 * hand through Engine::frame, so what happens at once can be told from what waits for a frame.
 */
#include "engine/core/Engine.h"
#include "engine/core/Log.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

struct ObjectTest : testing::Test {
    // Declared before the engine and so destroyed after it, since recorders in the tree keep a
    // reference to this list.
    std::vector<std::string> log;
    Engine engine;
};

struct Recorder : Component {
    std::vector<std::string>& log;
    explicit Recorder(std::vector<std::string>& log) : log(log) {}
    // Needs the object's name even in onDestroy, so the object must still be there at that point.
    void note(const char* what) { log.push_back(object().name + " " + what); }
    void onEnable() override { note("on"); }
    void onStart() override { note("start"); }
    void onUpdate(const Tick&) override { note("update"); }
    void onDisable() override { note("off"); }
    void onDestroy() override { note("destroyed"); }
};

struct Killer : Component {
    Ref<Object> victim;
    void onUpdate(const Tick&) override {
        if (victim) victim->destroy();
    }
};

}  // namespace

TEST_F(ObjectTest, HooksFollowTheActiveTree) {
    Object& parent = engine.root().add("p");
    parent.setActive(false);
    Object& child = parent.add("c");
    child.add<Recorder>(log);
    engine.frame(0.1);
    EXPECT_TRUE(log.empty());
    parent.setActive(true);
    engine.frame(0.1);
    EXPECT_THAT(log, ElementsAre("c on", "c start", "c update"));
    log.clear();
    // A component switched off by itself stays off when its parent goes and comes back. Destroying
    // it then gives no second "off".
    child.get<Recorder>()->setEnabled(false);
    parent.setActive(false);
    parent.setActive(true);
    engine.frame(0.1);
    EXPECT_THAT(log, ElementsAre("c off"));
    parent.destroy();
    EXPECT_THAT(log, ElementsAre("c off", "c destroyed"));
}

TEST_F(ObjectTest, DestroyIsSafeFromWithinAnyCall) {
    Object& a = engine.root().add("a");
    Object& b = engine.root().add("b");
    a.add<Killer>().victim = &a;  // itself, while it is updated
    b.add<Recorder>(log);
    Ref<Object> ref = &a;
    Ref<Recorder> recorder = b.get<Recorder>();
    engine.frame(0.1);
    EXPECT_FALSE(ref);
    // The first object's end in the middle of the frame must leave its neighbour alone.
    EXPECT_TRUE(recorder);
    b.add<Killer>().victim = &b;
    engine.frame(0.1);
    EXPECT_FALSE(recorder);
    EXPECT_EQ(engine.root().childCount(), 0u);
    EXPECT_EQ(log.back(), "b destroyed");
}

TEST_F(ObjectTest, AComponentMayGoAloneEvenWhileItIsCreated) {
    struct Unwanted : Recorder {
        using Recorder::Recorder;
        // Destroyed before it was ever enabled, so it logs "destroyed" without "on" or "off"
        // before it.
        void onCreate() override { destroy(); }
    };
    Object& a = engine.root().add("a");
    a.add<Unwanted>(log);
    EXPECT_EQ(a.get<Unwanted>(), nullptr);
    a.add<Recorder>(log).destroy();
    engine.frame(0.1);
    // The second recorder was enabled and ended before the frame, so it neither starts nor
    // updates.
    EXPECT_THAT(log, ElementsAre("a destroyed", "a on", "a off", "a destroyed"));
}

TEST_F(ObjectTest, FindsInHierarchyOrder) {
    Object& top = engine.root().add("top");
    Object& first = top.add("first");
    first.add("deep").add<Recorder>(log);
    top.add("second").add<Recorder>(log);
    top.child(1).tag = "BattleUI";
    // The search goes down into a child before it turns to the next one, so "deep" comes before
    // "second".
    EXPECT_EQ(top.find<Recorder>()->object().name, "deep");
    first.setActive(false);
    // Inactive objects are found too unless true is passed; "deep" then drops out because its
    // parent is inactive.
    EXPECT_EQ(top.findAll<Recorder>().size(), 2u);
    EXPECT_EQ(top.findAll<Recorder>(true).size(), 1u);
    EXPECT_EQ(engine.root().findByTag("BattleUI")->name, "second");
    EXPECT_EQ(engine.root().findByName("none"), nullptr);
    // An index past the end means the last place, here 1.
    first.setSiblingIndex(9);
    EXPECT_EQ(top.child(1).name, "first");
}

TEST_F(ObjectTest, ScenesReplaceAllButThePersistent) {
    engine.root().add("manager").isPersistent = true;
    engine.defineScene("A", [](Object& scene) { scene.add("in a"); });
    engine.defineScene("B", [](Object& scene) { scene.add("in b"); });
    engine.loadScene("A");
    engine.root().add("stray");
    Ref<Object> old = engine.scene();
    EXPECT_EQ(engine.loadScene("B")->name, "B");
    EXPECT_FALSE(old);
    // The manager and scene B. The stray object went with the old scene, although it hung directly
    // under the root.
    EXPECT_EQ(engine.root().childCount(), 2u);
    LogListener quiet([](LogLevel, const std::string&) {});
    // An unknown name gives null and leaves the current scene standing. The listener above
    // swallows what is logged about it.
    EXPECT_EQ(engine.loadScene("C"), nullptr);
    EXPECT_EQ(engine.scene()->name, "B");
}

TEST_F(ObjectTest, PlacesRectangles) {
    Object& canvas = engine.root().add("canvas");
    canvas.layout.size = {1920, 1080};
    Object& panel = canvas.add("panel");
    // The margins take 10 + 30 from the width and 20 + 40 from the height. The centre moves by
    // half their difference: (10 - 30) / 2 = -10 across and (40 - 20) / 2 = 10 in y.
    panel.fillParent({10, 20, 30, 40});
    EXPECT_EQ(panel.size(), Vec2(1880, 1020));
    EXPECT_EQ(panel.localPosition(), Vec3(-10, 10));

    Object& corner = panel.add("corner");
    corner.layout = {{1, 1}, {1, 1}, {1, 1}, {-5, -5}, {100, 50}};
    // The panel's corner lies at -10 + 940 = 930 and 10 + 510 = 520, and the offset takes 5 from
    // each. The size doesn't matter, as the position is that of the pivot.
    EXPECT_EQ(corner.worldPosition(), Vec3(925, 515));
    corner.setLocalPosition({0, 0, 3});
    EXPECT_EQ(corner.localPosition(), Vec3(0, 0, 3));
    corner.setWorldPosition({100, 100, 0});
    EXPECT_EQ(corner.worldPosition(), Vec3(100, 100, 0));
    panel.setSize({500, 300});
    EXPECT_EQ(panel.size(), Vec2(500, 300));

    panel.rotation = {0, 180, 0};
    panel.scale = {2, 2, 2};
    // Half a turn about y reverses x but not y, and the scale doubles both.
    Vec3 mirrored = panel.toWorld().apply(Vec3(10, 10, 0));
    EXPECT_FLOAT_EQ(mirrored.x, panel.worldPosition().x - 20);
    EXPECT_FLOAT_EQ(mirrored.y, panel.worldPosition().y + 20);
}

TEST(Component, EndsEveryBagAmongItsMembers) {
    struct Holder : Component {
        Bag plain, moved;
        struct {
            std::optional<Bag> late;
        } inner;
    };
    Engine engine;
    auto& neighbour = engine.root().add("neighbour").add<Holder>();
    auto& holder = engine.root().add("holder").add<Holder>();
    int ended = 0;
    Bag filled;
    // Bags are covered in each place they may sit: the component's own, a plain member, and one
    // inside an optional in a nested struct. The neighbour's shows that the search stops at the
    // component's bounds.
    for (Bag* bag :
         {&holder.life(), &holder.plain, &holder.inner.late.emplace(), &filled, &neighbour.plain}) {
        bag->onEnd([&] { ++ended; });
    }
    // What was put into a bag moves along with it, so this end now belongs to the holder though it
    // was added outside.
    holder.moved = std::move(filled);
    holder.object().destroy();
    EXPECT_EQ(ended, 4);
    neighbour.destroy();
    EXPECT_EQ(ended, 5);
}

TEST(Component, MayGoBeforeItsFirstFrame) {
    struct Starter : Component {
        // Set only after add() has returned, so onStart must not run inside add().
        int* starts = nullptr;
        void onStart() override { ++*starts; }
    };
    Engine engine;
    Bag bag;
    int starts = 0;
    nextFrame(bag, [&] {
        Object& object = engine.root().add("brief");
        object.add<Starter>().starts = &starts;
        object.destroy();
    });
    engine.frame(0.1);
    engine.root().add("next").add<Starter>().starts = &starts;
    engine.frame(0.1);
    // Only the second one counts: the first was created and destroyed within one frame and must
    // not be started afterwards.
    EXPECT_EQ(starts, 1);
}
