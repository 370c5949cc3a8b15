/*
 * Follows effects from request to end: a row of the list fills the request, the manager makes a
 * particle system or takes an idle one, hangs it on a unit or on itself, and later stops or
 * removes it. Most tests build a request with request(), let show() run it through Play, move time
 * with the pilot and look at the object tree and world positions. The later ones also save
 * pictures of the effects for the eye.
 */
#include "base/addresses/AppDefine.h"
#include "battle_view/field/BareField.h"
#include "battle_view/field/XmlController.h"
#include "engine/sprites/SpriteRenderer.h"

using namespace game;
using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

const std::string kGvg = AppDefine::getResourcePathBattleAsset("Effect/GvgSpecificEffect");

struct Effects : testing::Test, BareField {
    Object& unitAt(Vec2 place) {
        Object& unit = root.add("unit");
        unit.setLocalPosition(place);
        // The scale at which an effect keeps its own size; a unit of 0.3 gets it at 0.3 / 0.6 =
        // 0.5.
        unit.scale = {0.6f, 0.6f, 0.6f};
        return unit;
    }
    // A unit with a girl's picture, as large as a dancer.
    Object& dancerAt(Vec2 place) {
        game.app.resources.addFolder(App::besideProgram("world/cutouts"));
        Object& unit = unitAt(place);
        unit.add<SortGroup>().order = 50;
        auto& girl = unit.add<SpriteRenderer>();
        girl.setSprite(game.app.pictures.loadNow("10_0001_0001.png"));
        // Makes the picture 4.1 units high whatever its resolution: 820 pixels would give 200 to
        // the unit.
        girl.pixelsPerUnit = girl.sprite()->size.y / 4.1f;
        girl.origin = {0.5f, 0};
        return unit;
    }
    // Name and path stay empty for Play to fill from the row. The position is the unit's at the
    // time of the call, so move the unit before asking.
    static EffectParam request(int index, Object* unit = nullptr,
                               EffectManager::PopPosition pop = EffectManager::Foot) {
        return {"", index, unit ? unit->worldPosition() : Vec3{}, {}, pop, "", unit, 2};
    }
    // Play writes into the request it is given, here a copy. Tests that want to see what was
    // filled in call Play themselves and keep their request alive until it is done.
    Ref<ParticleSystem> show(EffectParam param, bool isLoop = false) {
        return *finish(effects.Play(param, isLoop, 0));
    }
    // Before the first request.
    void useList(const std::string& xml) { files::write(folder / "App/xml/skill.xml", xml); }
};

}  // namespace

TEST_F(Effects, ARequestIsFilledFromItsRowAndWaitsItsDelay) {
    useList("<l><effect><index>7</index><name>Aura</name><path>" + kGvg + "</path></effect></l>");
    // The 0 picks the first row of the list; Play then overwrites it with the index written in
    // that row, 7.
    EffectParam param = request(0, nullptr, EffectManager::Head);
    auto run = start(bag, effects.Play(param, true, 0.04f));
    pilot.play(0.3);
    ASSERT_TRUE(run->result() && *run->result());
    EXPECT_EQ(param.ParticleIndex, 7);
    EXPECT_EQ(param.ParticleName, "Aura");
    EXPECT_EQ(effects.object().findByName("Aura")->worldPosition(), Vec3(0, 1.5f));

    // Resets the index but not the position. Head adds 1.5 to the position in place, so it goes
    // from 0 to 1.5 in the first run and to 3 in the second.
    param.ParticleIndex = 0;
    game.app.engine.frame(1 / 60.0);
    run = start(bag, effects.Play(param, true, 0.04f));
    // Two frames make 0.033 s, still short of the delay of 0.04; the third makes 0.05 and lets the
    // request through.
    for (int frame = 0; frame < 3; ++frame) {
        EXPECT_FALSE(run->isDone());
        game.app.engine.frame(1 / 60.0);
    }
    EXPECT_TRUE(run->isDone());
    EXPECT_EQ(param.Position, Vec3(0, 3));
}

TEST_F(Effects, AnIdleEffectIsUsedAgainUnderItsNewUnit) {
    Object &first = unitAt({-3, 0}), &second = unitAt({3, 1});
    auto song = show(request(EffectName::SingSong, &first));
    // The first is still playing, so the same effect for the same unit needs a second particle
    // system.
    auto looping = show(request(EffectName::SingSong, &first), true);
    EXPECT_NE(song, looping);
    // Long enough for the song to end and become idle, while the looping one stays in use.
    pilot.play(4);
    EXPECT_TRUE(looping->isPlaying());

    EXPECT_EQ(show(request(EffectName::SingSong, &second)), song);
    EXPECT_EQ(song->object().parent(), &second);
    EXPECT_LT(length(song->object().worldPosition().xy() - Vec2{3, 1}), 1e-4);

    // Takes the song, now its child, along with it. The manager must notice that its idle effect
    // is gone and make another.
    second.destroy();
    EXPECT_TRUE(show(request(EffectName::SingSong, &first))) << "a destroyed one is passed over";
}

TEST_F(Effects, NoRotationFlattensAnEffectOrTurnsItOver) {
    Object &plain = unitAt({}), &mirrored = unitAt({});
    mirrored.rotation.y = 180;
    for (Object* unit : {&plain, &mirrored}) {
        // Taken literally, -90 about x would press the corner flat to y = 0, and the two half
        // turns would send it to (-1, -1). Expected are (1, 1) and (-1, 1): the tilt is dropped
        // and the half turns become a plain mirroring. The unit's own turn changes nothing, as
        // both units must give the same corners.
        for (auto [rotation, forward] :
             {std::pair(Vec3{}, 1), {{-90, 0, 0}, 1}, {{-180, -180, 0}, -1}}) {
            EffectParam param = request(EffectName::BlowKiss, unit);
            param.Rotation = rotation;
            Vec2 corner = show(param)->object().toWorld().apply(Vec2{1, 1});
            EXPECT_NEAR(corner.x, forward, 1e-4);
            EXPECT_NEAR(corner.y, 1, 1e-4);
        }
    }
}

TEST_F(Effects, AnEffectShrinksWithItsDancerAboutHerFeet) {
    Object& small = unitAt({2, -1});
    small.scale = {0.3f, 0.3f, 0.3f};
    auto dance = show(request(EffectName::Dance, &small, EffectManager::Body));
    const Object& onFloor = dance->object().child(0);
    EXPECT_NEAR(dance->object().worldPosition().y, 0, 1e-4);
    // The floor part lies 1 below the effect at full size. Shrunk about the effect's centre it
    // would come to -0.5; it has to stay at -1, where the feet are.
    EXPECT_NEAR(onFloor.worldPosition().y, -1, 1e-4);
    EXPECT_NEAR(onFloor.toWorld().x.x, 0.5, 1e-4);

    pilot.play(3);
    // The same object used again without a unit must regain its full size. The assertion has to
    // hold for onFloor to still mean the right child.
    ASSERT_EQ(show(request(EffectName::Dance)), dance);
    EXPECT_NEAR(onFloor.worldPosition().y, -1, 1e-4);
    EXPECT_NEAR(onFloor.toWorld().x.x, 1, 1e-4);
}

TEST_F(Effects, TheManagerStopsAndClearsOnlyWhatStandsBelowIt) {
    // Without a unit the effect hangs below the manager, with one below the unit. The calls that
    // follow treat the two differently.
    auto own = show(request(EffectName::PaperParticle), true);
    auto ofUnit = show(request(EffectName::Sleep, &unitAt({})), true);
    effects.PauseAllParticles();
    EXPECT_FALSE(own->isPlaying());
    // A paused effect counts as idle, so the same request sets it going again instead of making a
    // second.
    EXPECT_EQ(show(request(EffectName::PaperParticle), true), own);
    pilot.play(1);
    effects.StopChildParticles();
    EXPECT_FALSE(own->isPlaying());
    pilot.play(3);
    EXPECT_TRUE(ofUnit->isPlaying());

    // Going by name reaches effects on units too. A name that hasn't been shown, such as "Cold"
    // here, throws.
    effects.StopParticle("Sleep");
    pilot.play(3);
    EXPECT_FALSE(ofUnit->isPlaying());
    EXPECT_THROW(effects.StopParticle("Cold"), std::out_of_range);
    effects.ResetParticles();
    // Resetting destroys what hangs below the manager, which empties the reference. The one on the
    // unit lives on, but the manager no longer knows it by name.
    EXPECT_TRUE(ofUnit && !own);
    EXPECT_FALSE(effects.GetParticle("Sleep"));
}

TEST_F(Effects, OwnedEffectsEndByTimeOrByOwner) {
    Object &one = unitAt({}), &other = unitAt({});
    // Four endings: after 1 s, not by itself (-1), left in place (0), and no owner at all, which
    // leaves nothing below the manager.
    for (auto [owner, time] : {std::pair(&one, 1.f), {&one, -1}, {&other, 0}, {nullptr, -1}}) {
        effects.PlayParticle({"", 20, {}, {}, EffectManager::Foot, kGvg, owner, time});
    }
    pilot.play(0.5);
    EXPECT_EQ(one.childCount(), 2u);
    EXPECT_EQ(effects.object().childCount(), 0u);
    pilot.play(4);
    // The timed effect is gone after 4.5 s and the one with -1 still plays. Both kinds of removal
    // below take effect at once, without a frame in between.
    ASSERT_EQ(one.childCount(), 1u);
    EXPECT_TRUE(one.find<ParticleSystem>()->isPlaying());
    effects.RemoveManagedEffect(one);
    EXPECT_EQ(one.childCount(), 0u);
    EXPECT_EQ(other.childCount(), 1u);
    effects.RemoveManagedEffectAll();
    EXPECT_EQ(other.childCount(), 0u);
}

TEST_F(Effects, FaultyRowsAreLoggedAndLeaveNothing) {
    files::write(folder / "layouts/Empty.xml", "<Box/>");
    useList(
        "<l><effect><index>0</index><name>a</name></effect>"
        "<effect><index>1x</index><name>b</name><path>" +
        kGvg +
        "</path></effect>"
        "<effect><index>2</index><name>c</name><path>Empty.prefab</path></effect></l>");
    // In turn: before the list, no path, an index that is no number, a layout without particles,
    // and past the end. Each gives one complaint, which is why they are cleared every time.
    for (int row : {-1, 0, 1, 2, 3}) {
        complaints.clear();
        EXPECT_FALSE(show(request(row))) << row;
        EXPECT_EQ(complaints.size(), 1u) << row;
    }
    // The box of row 2 could be made before it proved to hold no particles, so it must have been
    // taken away again.
    EXPECT_EQ(effects.object().childCount(), 0u);

    EXPECT_EQ(
        XmlController::GetElementValueFromXml(0, "name", "<l><effect><name>a</name></effect></l>"),
        "a");
    EXPECT_FALSE(XmlController::GetElementsFromXml(0, "<l><effect>"));
    EXPECT_THAT(complaints, Contains(HasSubstr(" xml file is not correct.")));
}

TEST_F(Effects, ARequestEndsWithItsUnit) {
    Object& unit = unitAt({});
    EffectParam param = request(EffectName::BlowKiss, &unit);
    auto run = start(bag, effects.Play(param, true, 0.7f));
    // The unit goes while the request still waits out its 0.7 s. The routine must end by itself
    // and make nothing.
    unit.destroy();
    pilot.play(1);
    EXPECT_TRUE(run->isDone());
    EXPECT_FALSE(root.find<ParticleSystem>());
}

TEST_F(Effects, EveryStateHasAnEffectOfItsOwn) {
    const char* names[] = {"Sleep",     "Cold",    "Pokerface",     "Negative",
                           "Positive",  "Charm",   "ParameterDown", "ParameterUp",
                           "SkillDown", "SkillUp", "LuckyGirl",     "Unlucky"};
    for (int i = 0; i < 12; ++i) {
        Object& unit = dancerAt({i % 6 * 2.9f - 7.3f, i < 6 ? 1 : -3.6f});
        // States count from 1, so the name at i belongs to state i + 1; numbers outside 1 to 12
        // give None.
        auto shown = show(request(EffectName::GetStateEffetName(i + 1), &unit), true);
        ASSERT_TRUE(shown);
        EXPECT_EQ(shown->object().name, names[i]);
    }
    pilot.play(2.3);
    picture("states");
    for (int none : {-1, 0, 13}) EXPECT_EQ(EffectName::GetStateEffetName(none), EffectName::None);
    EXPECT_THAT(complaints, IsEmpty());
}

// Each row of a sheet is one effect, at five moments.
TEST_F(Effects, AllOthersShowAndComeToAnEnd) {
    using enum EffectName::EFFECT_NAME;
    using enum EffectManager::PopPosition;
    const std::vector<std::pair<int, EffectManager::PopPosition>> sheets[] = {
        {{SingSong, Head}, {Dance, Body}, {BlowKiss, Head}},
        {{Win, Body}, {Lose, Head}, {DebuffLoop, Head}},
        {{EffectName::GetStateEffetName(101), Foot},
         {EffectName::GetStateEffetName(102), Foot},
         {PassiveParticle, Foot}},
        {{Enjoy, Foot}, {GvgPlayerCountBuff, Foot}, {GvgSpecificEffect, Foot}}};
    for (const auto& sheet : sheets) {
        std::vector<Object*> units;
        std::string name;
        // Runs from the last column to the first with 0.26 s after each, so in the picture the
        // first column is 0.26 s old and the last 5 * 0.26 = 1.3 s. Each row thus reads from left
        // to right in time.
        for (int column = 4; column >= 0; --column) {
            float y = 1.7f;
            for (auto [effect, pop] : sheet) {
                units.push_back(&dancerAt({column * 3.3f - 6.2f, std::exchange(y, y - 3.2f)}));
                auto shown = show(request(effect, units.back(), pop));
                ASSERT_TRUE(shown) << effect;
                if (column == 0) name += (name.empty() ? "" : "_") + shown->object().name;
            }
            pilot.play(0.26);
        }
        picture(name);
        // None of these was asked to loop, so 3 s more must see each of them stopped.
        pilot.play(3);
        for (Object* unit : units) {
            EXPECT_FALSE(unit->find<ParticleSystem>()->isPlaying()) << name;
            unit->destroy();
        }
    }
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Effects, ConfettiAndTheUniqueSkill) {
    for (float x : {6.f, 0.f, -6.f}) {
        Object& unit = dancerAt({x, -1.5f});
        finish(effects.PlayUniqueEffect(&unit, unit.worldPosition()));
        // The effect comes 1.5 above the unit's place: -1.5 + 1.5 = 0.
        EXPECT_LT(length(unit.child(0).worldPosition().xy() - Vec2{x, 0}), 1e-4);
        pilot.play(0.4);
    }
    picture("unique_skill");
    show({"", EffectName::PaperParticle, {0, 4}, {-90, 0, 0}, EffectManager::Foot, "", {}, 2},
         true);
    pilot.play(3.5);
    picture("confetti");
    EXPECT_THAT(complaints, IsEmpty());
}
