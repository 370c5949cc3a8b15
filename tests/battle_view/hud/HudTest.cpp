/*
 * Checks the display of a live: gauges, captions, buildings, after effects, pop-ups, raid counter
 * and cut-in. The fixture opens the display over a bare field and starts a live with the gauges at
 * 300 and 1000 of 1000. Tests then call the display, move time with the pilot and read labels and
 * layout by name, or paint the whole into a bitmap and compare it with one taken at rest. Data
 * that the display looks up for itself is put into the pool first, as master tables or as a server
 * reply.
 */
#include "battle_view/BattleTemplates.h"
#include "battle_view/field/BareField.h"
#include "battle_view/hud/BattleAEPlay.h"
#include "battle_view/hud/BattleUIManager.h"
#include "battle_view/hud/RaidBattleUI.h"
#include "battle_view/hud/ScoreUIText.h"
#include "battle_view/hud/SkillPerformanceAnimation.h"
#include "battle_view/menu/BattleMenu.h"
#include "engine/gfx/LatePictures.h"
#include "engine/gfx/RenderTarget.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"

using namespace game;
using CommonEnum::Commercial;
using CommonEnum::Farming;
using CommonEnum::Industry;
using testing::ElementsAre;

namespace {

// The display over a bare field, at the start of a live of five turns.
struct HudField : BareField {
    // Made after the BareField base, whose root, pilot and finish it uses, and before the
    // constructor body, which already needs it.
    BattleUIManager& hud = **finish(instantiateBattleTemplate<BattleUIManager>("BattleUI", &root));

    explicit HudField(int width = 1920, int height = 1080) : BareField(width, height) {
        hud.DiplayOpen();
        hud.RunInitAwaken();
        hud.SetUserInformation({"さくら市長", "となり町の楽団"}, {12, 15});
        hud.ChangeCommonText(BattleStackData::PvP);
        begin({300, 1000});
        pilot.play(0.5);
    }
    // Holds each test to having raised no complaint. It runs before the base goes, so the list
    // still exists.
    ~HudField() { EXPECT_THAT(complaints, testing::IsEmpty()); }

    void begin(std::vector<int32_t> bars) {
        hud.Initialize({.visitor_capacity = {1000, 1000}, .gdp_bar = std::move(bars)}, {.turn = 5});
    }
    // Returns at once. To wait for the end, finish hud.IsPlaying().
    void startEffect(AESetting setting, std::function<void()> callback = {}) {
        start(bag, hud.Play(setting, std::move(callback)));
    }
    template <class T = Label>
    T& named(const std::string& name) {
        // Not checked for null: the name has to exist below root and its object has to carry a T.
        return *root.findByName(name)->get<T>();
    }
    template <class T = Label>
    T& ofTeam(int team, const std::string& name) {
        // Both teams use the same names inside, so the search starts below the team's own part.
        return *root.findByName(text("battleUserUIs", team))->findByName(name)->get<T>();
    }
    void master(const std::string& tables) {
        auto read = std::make_shared<data::SD_root>();
        // On failure this leaves the helper but not the test, which goes on without the tables.
        ASSERT_TRUE(parseJson(tables, *read));
        game.pool.SetSDPool(std::move(read));
    }
    // Buildings 1 to 10, each with a picture of its number.
    void knowBuildings() {
        std::string rows;
        for (int id = 1; id <= 10; ++id) {
            // The file name is the building's number, which lets buildingsOf read back from a path
            // which building a cell shows.
            files::write(folder / text("Images/Icon/512/", id, ".png"), encodePng(Bitmap(2, 2)));
            rows += text(id > 1 ? "," : "", R"({"ID": )", id, R"(, "icon_asset_id": ")", id, "\"}");
        }
        master(R"({"equip": [)" + rows + "]}");
    }
    std::vector<int32_t> buildingsOf(int team) {
        std::vector<int32_t> ids;
        for (int i = 0; i < 9; ++i) {
            Object& cell =
                ofTeam<EquipBuildingCell>(team, text("m_equipeBuildingList", i)).object();
            const std::string& path = cell.find<PictureSlot>()->path();
            // Takes what follows the last slash, and stoi stops at the first character that is no
            // digit: ".../512/7.png" gives 7. An empty cell gives 0.
            ids.push_back(path.empty() ? 0 : std::stoi(path.substr(path.rfind('/') + 1)));
        }
        return ids;
    }
    void reply(const std::string& result) {
        std::string whole = R"({"result": )" + result + "}";
        data::tinyresponse latest;
        ASSERT_TRUE(parseJson(whole, latest));
        // The pool gets the reply both as text and parsed.
        game.pool.SetDataPool(whole, latest);
    }

    Bitmap look() {
        // Pictures still on their way would be missing from the bitmap, and a comparison would
        // fail by chance.
        game.app.engine.find<LatePictures>()->finish();
        Vec2 size = game.app.window.size();
        RenderTarget target(static_cast<int>(size.x), static_cast<int>(size.y));
        game.app.ui.stage.gather(game.app.engine.root());
        game.app.ui.paint(&target);
        return target.read();
    }
    // What follows, as twelve frames on one sheet.
    void strip(const std::string& name, double length) {
        constexpr int kColumns = 4, kRows = 3;
        Bitmap sheet;
        for (int i = 0, played = 0; i < kColumns * kRows; ++i) {
            // Counts 30 steps to the second and divides by 12.5 rather than 12, so the last frame
            // is taken at 96% of the length, just before the effect is over. For 2.5 s, or 75
            // steps, the frames fall after 6, 12 and so on up to 72.
            for (; played < length * 30 * (i + 1) / 12.5; ++played) pilot.play(pilot.frameTime);
            Bitmap frame = look();
            if (i == 0) sheet = Bitmap(frame.width * kColumns, frame.height * kRows);
            // Copies row by row to the frame's place on the sheet: frame 6 goes to column 2, row
            // 1.
            for (int y = 0; y < frame.height; ++y) {
                std::copy_n(&frame.at(0, y), frame.width,
                            &sheet.at(i % kColumns * frame.width, i / kColumns * frame.height + y));
            }
        }
        files::makeFolder(App::besideProgram("effects"));
        EXPECT_TRUE(savePng(sheet, App::besideProgram("effects/hud_" + name + ".png")));
    }
};

struct Hud : testing::Test, HudField {};
// A sixteenth of the pixels, for the tests that paint and compare many whole pictures.
struct SmallHud : testing::Test, HudField {
    SmallHud() : HudField(480, 270) {}
};

// But for the rounding of the rasteriser.
bool looksAlike(const Bitmap& a, const Bitmap& b) {
    return std::ranges::equal(a.pixels, b.pixels, [](uint32_t one, uint32_t other) {
        // Compares the three lower bytes of each pixel and leaves out the top one. A difference of
        // 8 in a byte still passes, 9 doesn't.
        return std::ranges::all_of(std::array{0, 8, 16}, [&](int shift) {
            return std::abs(int(one >> shift & 255) - int(other >> shift & 255)) <= 8;
        });
    });
}

}  // namespace

TEST_F(Hud, KeepsTheScoresOfATurn) {
    start(bag, hud.ChangeBaseElementPoint(0, {5, 7, 9}));
    // Not waited for, so just the first element has been added so far.
    EXPECT_THAT(hud.GetCurrentTotalValue(), ElementsAre(5, 0, 0));
    finish(hud.ChangeBaseElementPoint(1, {1, 1, INT32_MAX}));
    // The sums are 5 + 1 and 7 + 1; 9 + INT32_MAX stops at the maximum instead of overflowing.
    EXPECT_THAT(hud.GetCurrentTotalValue(), ElementsAre(6, 8, INT32_MAX));
    hud.ResetTotalCount(1);
    // Resetting the total leaves the points of the row as they were.
    EXPECT_THAT(hud.GetBaseElementPoint(0), ElementsAre(5, 7, 9));
    EXPECT_THAT(hud.GetCurrentTotalValue(), ElementsAre(0, 0, 0));

    // The second time round shows that a new live takes nothing over from the turn count of the
    // one before.
    for (int live = 0; live < 2; ++live) {
        begin({1, 1});
        hud.ChangeTurn(3);
        EXPECT_EQ(named("currentTurnText").text(), "3");
    }
    EXPECT_EQ(hud.GetCurrentHp(2), -1);
    EXPECT_EQ(hud.GetCurrentHp(-1), -1);

    hud.ChangeBGAlpha(0);  // there is no menu yet
    auto& menu = root.add("BattleUIButtonList").add<BattleMenu>();
    // Found although it was added long after the display was opened.
    EXPECT_EQ(hud.BattleMenu(), &menu);
}

TEST_F(Hud, ALossJumpsThenGlidesThenCounts) {
    auto &front = ofTeam<GdpBar>(0, "m_gdpSlider"), &back = ofTeam<GdpBar>(0, "m_gdpSlider_back");
    Label &number = ofTeam(0, "m_gdpText"), &change = ofTeam(0, "m_damageText");
    Vec2 rest = change.object().layout.position;
    hud.ChangeSliderMove(0, 250);
    // ChangeSliderMove takes the new value, not a difference. Saying the same value again must not
    // turn the loss of 50 into 0.
    hud.ChangeSliderMove(0, 250);
    EXPECT_EQ(hud.GetDamage(0), -50);
    EXPECT_EQ(front.value(), 250);
    // Three things run at their own pace: the front bar has jumped, the back bar is on its way
    // from 300 to 250, and the number still waits.
    pilot.play(0.8);
    EXPECT_TRUE(back.value() > 250 && back.value() < 300) << back.value();
    EXPECT_EQ(number.text(), "300");
    EXPECT_EQ(change.text(), "-50");
    picture("hud_loss");
    pilot.play(1.3);
    EXPECT_EQ(number.text(), "250");
    pilot.play(2.1);
    EXPECT_EQ(change.text(), "");

    // Blows on each other's heels leave everything where it belongs.
    hud.ChangeSliderMoveForDamage(0, -230);
    pilot.play(0.2);
    hud.ChangeSliderMove(0, -30);
    pilot.play(2.1);
    // The value itself goes below zero, while the number and the bar stop at 0.
    EXPECT_EQ(hud.GetCurrentHp(0), -30);
    EXPECT_EQ(number.text(), "0");
    EXPECT_EQ(back.value(), 0);
    EXPECT_EQ(change.object().layout.position, rest);
    EXPECT_EQ(front.object().layout.position, back.object().layout.position);
    hud.ChangeSliderMove(0, 700);
    pilot.play(1.5);
    hud.ChangeSliderMoveForDamage(0, 100);
    pilot.play(1);
    // A gain goes the same way: 700 + 100 = 800.
    EXPECT_EQ(front.value(), 800);
}

TEST_F(Hud, GainsStopAtTheMaximumUntilThatIsRaised) {
    Label& number = ofTeam(1, "m_gdpText");
    // A value set directly is kept above the maximum, at 1200, though the number shows 1000. A
    // difference is cut off: 300 + 5000 leaves 1000.
    hud.ChangeSliderMove(1, 1200);
    hud.ChangeSliderMoveForDamage(0, 5000);
    pilot.play(2.1);
    EXPECT_EQ(hud.GetCurrentHp(0), 1000);
    EXPECT_EQ(hud.GetDamage(0), 0);
    EXPECT_EQ(hud.GetCurrentHp(1), 1200);
    EXPECT_EQ(number.text(), "1000");
    EXPECT_EQ(ofTeam(1, "m_damageText").text(), "");

    // Raising the maximum also fills the gauge: the number counts up to it and the share is 1,
    // though the value was 1200.
    hud.ChangeMAXGDP(1, 123456789);
    pilot.play(1.1);
    EXPECT_EQ(number.text(), "123456789");
    EXPECT_EQ(ofTeam<GdpBar>(1, "m_gdpSlider").share(), 1);

    hud.Reset();  // it leaves no number to count from
    hud.CountUpAnimation(number, 100, 1);
    pilot.play(0.1);
    // Counting from nothing towards 100 is still low after 0.1 s; counting from the number before
    // would show far more.
    EXPECT_LT(std::stoi(number.text()), 30);
}

TEST_F(Hud, TheFullerBarWearsTheCrownAndANewLiveForgetsOldBlows) {
    auto crowns = [&] {
        pilot.play(2.1);
        auto size = [&](int team) {
            // The crown is shown and hidden by its scale, 1 or 0; the 2.1 s let it settle.
            return root.findByName(text("battleUserUIs", team))->findByName("mCrown")->scale.x;
        };
        return std::array{size(0), size(1)};
    };
    EXPECT_THAT(crowns(), ElementsAre(0, 1));
    hud.ChangeSliderMove(1, 299);
    EXPECT_THAT(crowns(), ElementsAre(1, 0));
    // The new live begins while this blow is still being shown. Its late count towards 10 must not
    // overwrite the 1000, and equal gauges leave both without a crown.
    hud.ChangeSliderMove(1, 10);
    begin({1000, 1000});
    EXPECT_THAT(crowns(), ElementsAre(0, 0));
    EXPECT_EQ(ofTeam(1, "m_gdpText").text(), "1000");
}

TEST_F(Hud, TheCaptionTakesTurnsWithAReservation) {
    master(R"({"map": [{"ID": 60002, "name": "駅前"}]})");
    Label& caption = named("commonText");
    // The second round must run just like the first, which shows that ResetNextText leaves neither
    // text nor timing behind.
    for (int round = 0; round < 2; ++round) {
        hud.ChangeNextText(BattleStackData::Tutorial, 60002);
        pilot.play(5);
        // White, not the orange of a reservation, though 5 s have passed: a Tutorial isn't
        // announced.
        EXPECT_EQ(caption.color(), (Color{1, 1, 1, 1}));
        hud.ChangeNextText(BattleStackData::Raid, 0);
        // The caption changes between 3.8 and 4.2 s after the reservation, so these two steps
        // stand close on either side of it.
        pilot.play(3.8);
        EXPECT_EQ(caption.text(), "VSライブ");
        pilot.play(0.4);
        EXPECT_EQ(caption.text(), "NEXT : ゲリラライブ");
        hud.ChangeNextText(BattleStackData::Boss, 60002);
        pilot.play(6);
        EXPECT_EQ(caption.text(), "VSライブ");
        pilot.play(6);
        EXPECT_EQ(caption.text(), "NEXT : 駅前 ボス戦");
        EXPECT_EQ(caption.color(), root.find<CommonBattleUI>()->orange);
        hud.ResetNextText();
        EXPECT_EQ(caption.text(), "VSライブ");
    }
}

TEST_F(Hud, TheOpponentShowsHerOwnBuildingsAndNoOthers) {
    knowBuildings();
    using enum BattleStackData;
    const struct {
        BattleStackData type;
        std::vector<int32_t> ids, cells;
    } cases[] = {
        {PvP, {1, 2, 3, 4, 5, 6, 7, 8, 9, 10}, {1, 2, 3, 4, 5, 6, 7, 8, 9}},
        {Normal, {1, 2, 3, 4, 5, 6}, {2, 3, 4, 5, 1, 6, 0, 0, 0}},
        {Boss, {7, 99, 8}, {0, 8, 0, 0, 7, 0, 0, 0, 0}},
        {Normal, {}, {0, 0, 0, 0, 0, 0, 0, 0, 0}},
    };
    for (const auto& [type, ids, cells] : cases) {
        // PvP fills the nine cells in order and drops the tenth. The others put the first building
        // in the middle, cell 4, and the rest around it: 1 to 6 become 2, 3, 4, 5, 1, 6. The
        // unknown 99 leaves its cell empty instead of moving 8 up. As the cases follow each other
        // on the same cells, the last one also shows that they are cleared.
        hud.ApplyEquip(1, type, ids);
        EXPECT_EQ(buildingsOf(1), cells);
    }

    Object& landmark = ofTeam<EquipBuildingCell>(1, "m_equipeBuildingList4").object();
    Vec2 rest = landmark.layout.position;
    hud.CityAction(1);
    pilot.play(0.06);
    EXPECT_NE(landmark.layout.position, rest);
    // Called again while the landmark is off its place, which must not be taken for its rest.
    hud.CityAction(1);
    pilot.play(1);
    EXPECT_EQ(landmark.layout.position, rest);
}

TEST_F(Hud, ThePlayerShowsTheBuildingsOfTheTeamThatDances) {
    knowBuildings();
    reply(R"({"equips": [{"equip_id": "e1", "data_id": 1}, {"equip_id": "e2", "data_id": 2}],
        "agents": [{"agent_id": "a1", "equip_ids": ["e1"]},
                   {"agent_id": "a2", "equip_ids": ["", "e2"]}],
        "teams": [{"team_id": "1", "agent_ids": {"center": 1, "from1": ["a1"]}},
                  {"team_id": "2", "agent_ids": {"center": 1, "from1": ["a2"]}}]})");
    using enum BattleStackData;
    // There is no team for VS lives, and so nothing changes.
    for (auto [type, building] : {std::pair(Normal, 1), {Raid, 2}, {PvP, 2}, {Boss, 1}}) {
        // The ids passed are empty, as the player's buildings come from the pool: type to team,
        // team to agent, agent to equipment, equipment to building. The empty id of agent a2 keeps
        // its cell free, so building 2 stands in the second cell.
        hud.ApplyEquip(0, type, {});
        std::vector<int32_t> cells(9);
        cells[building - 1] = building;
        EXPECT_EQ(buildingsOf(0), cells) << nameOf(type);
    }
}

TEST_F(Hud, TheCaptionNamesAreaAndStage) {
    master(R"({"map": [{"ID": 60002, "area_id": 1, "name": "駅前"}],
               "area": [{"ID": 1, "name": "港町"}]})");
    // The stage leads to the map row and its area_id to the area, which gives "港町 駅前" for a Normal
    // live. None leaves the caption as it stands, so it has to come after Boss.
    reply(R"({"battles": [{"stage_id": 60002}]})");
    using enum BattleStackData;
    // The server hasn't listed the areas, by which a boss is named.
    for (auto [type, caption] :
         {std::pair(Normal, "港町 駅前"), {Boss, "駅前 ボス戦"}, {None, "駅前 ボス戦"}}) {
        hud.ChangeCommonText(type);
        EXPECT_EQ(named("commonText").text(), caption);
    }
}

TEST_F(Hud, TheCountdownHoldsItsDial) {
    // With no effect started these calls have nothing to act on, and the wait must end at once.
    hud.Play();
    hud.Pause();
    hud.Stop();
    finish(hud.IsPlaying());

    int ends = 0;
    startEffect({AESetting::Next}, [&] { ++ends; });
    // Pausing at 0.6 holds the dial for the 3 s that follow, while the number on it can still be
    // changed.
    pilot.waitFor("the dial", [&] { return hud.FeatchEffectPlayTime() >= 0.6f; });
    hud.Pause();
    hud.UpdateNextBattleTimeText(12);
    pilot.play(3);
    picture("hud_countdown");
    hud.Play();
    finish(hud.IsPlaying());
    // The countdown has ended, yet its callback hasn't been called.
    EXPECT_EQ(ends, 0);

    startEffect({AESetting::Win}, [&] { ++ends; });
    startEffect({AESetting::Lose}, [&] { ++ends; });
    hud.AllStop();
    // The second call finds nothing left to stop, so no end is reported twice.
    hud.AllStop();
    EXPECT_EQ(ends, 2);

    hud.GetAfterEffectObj(AESetting::Next).AESetting(nullptr);  // as one that couldn't be read
    startEffect({AESetting::Next});
    // An effect without settings reports 1, so a wait such as the one for 0.6 above comes to an
    // end.
    EXPECT_EQ(hud.FeatchEffectPlayTime(), 1);
}

TEST_F(SmallHud, AfterEffectsLeaveNothingBehind) {
    // The picture to compare with has to be taken once the opening has come to rest.
    pilot.play(1);
    Bitmap atRest = look();
    const std::pair<const char*, AESetting::AfterEffectName> shows[] = {
        {"start", AESetting::BattleStart},
        {"win", AESetting::Win},
        {"lose", AESetting::Lose},
        {"next", AESetting::Next}};
    for (auto [name, effect] : shows) {
        startEffect({effect});
        strip(name, hud.GetCurrentAE()->GetPlayTime());
        finish(hud.IsPlaying());
        EXPECT_TRUE(looksAlike(look(), atRest)) << name;
        // Plays each effect a second time and breaks it off after 1 s, since a stop midway has to
        // clean up as well as a normal end.
        startEffect({effect});
        pilot.play(1);
        hud.Stop();
        EXPECT_TRUE(looksAlike(look(), atRest)) << name << ", stopped";
    }

    for (auto ball : {AESetting::EnergyBall_Player, AESetting::EnergyBall_Enemy}) {
        // The balls are hidden by the callback at their end, not by the effect. ball is captured
        // by value, because the loop variable is gone when the callback runs.
        startEffect({ball}, [&, ball] { hud.GetAfterEffectObj(ball).SetCanvasGroup(0); });
    }
    startEffect({.EffectNum = AESetting::Trail_Player, .Delay = 0.82f});
    startEffect({.EffectNum = AESetting::Trail_Enemy, .Delay = 0.82f});
    strip("attack", 2.3);
    finish(hud.IsPlaying());
    EXPECT_TRUE(looksAlike(look(), atRest));

    // Begins at -1, which is no row and has to be put up with. row & 1 alternates the teams, and
    // gives 1 for -1 too.
    for (int row = -1; row <= 5; ++row) hud.PassivePlayAnimation(row & 1, row);
    hud.AttributeAnimationPlay(Industry, Commercial);
    strip("element", 2);
    pilot.play(0.2);
    EXPECT_FALSE(hud.GetIsPlayAttributeAnimation());
    EXPECT_TRUE(looksAlike(look(), atRest));

    // No comparison with the rest follows here, as the closed curtain stays until the other effect
    // opens it.
    startEffect({AESetting::TransitionIn});
    strip("curtain_close", 2.6);
    startEffect({AESetting::TransitionOut});
    strip("curtain_open", 1);
    finish(hud.IsPlaying());
    EXPECT_TRUE(looksAlike(look(), atRest));
}

TEST(HudShapes, TheCurtainCoversAllAndTheTrailsEndInTheGauges) {
    for (auto [width, height] : {std::pair(800, 360), {640, 480}, {1280, 360}}) {
        SCOPED_TRACE(text(width, "x", height));
        // A new field for each shape; it goes at the end of the round, and its destructor looks at
        // the complaints of that shape.
        HudField field(width, height);
        BattleUIManager& hud = field.hud;
        // Divides by the display's scale, so that the distances below hold for each of the window
        // sizes.
        auto inPixels = [&](Vec3 place) { return place.xy() * (1 / hud.object().scale.x); };
        for (int team : {0, 1}) {
            auto ball = team ? AESetting::EnergyBall_Enemy : AESetting::EnergyBall_Player;
            auto trail = team ? AESetting::Trail_Enemy : AESetting::Trail_Player;
            field.finish(hud.playToEnd({ball, {5, 5, 0}}));
            Vec2 gathered = inPixels(hud.GetAfterEffectObj(ball).object().worldPosition());
            EXPECT_NEAR(gathered.x, team ? 318 : -318, 1);
            hud.Stop();
            field.finish(hud.playToEnd({.EffectNum = trail, .StartTime = 1}));
            Object& flown = hud.GetCurrentAE()->GetLayer("ball")->object().child(0);
            // The gauge of the other team: a trail flies from the side that attacks to the one
            // that is hit.
            Object& gauge = field.ofTeam<GdpBar>(1 - team, "m_gdpSlider").object();
            Vec2 off = inPixels(flown.worldPosition() - gauge.worldPosition());
            EXPECT_LT(std::hypot(off.x, off.y), 30);
        }

        // Starts near the end of the curtain's way, and the second that follows sees it closed.
        field.startEffect({.EffectNum = AESetting::TransitionIn, .StartTime = 2.5f});
        field.pilot.play(1);
        Bitmap covered = field.look();
        // Turns what lies behind the curtain blue. Any gap at the edges would now change the
        // picture.
        field.game.app.ui.background = {0, 0, 1, 1};
        hud.Reset();
        EXPECT_TRUE(looksAlike(field.look(), covered));
        field.startEffect({AESetting::TransitionOut});
        // Already the first picture of the opening must be as covered as the last of the closing,
        // or the field would flash up in between.
        EXPECT_TRUE(looksAlike(field.look(), covered));
        field.finish(hud.IsPlaying());
        field.finish(hud.playToEnd({AESetting::Next}));
        field.startEffect({AESetting::BattleStart});
        field.pilot.play(1.25);
        field.picture(text("hud_", width, "x", height));
    }
}

TEST_F(Hud, PopUpsNameTheirSkillsAndElements) {
    for (int team : {0, 1}) {
        for (int row = 0; row < BattleCommon::MAX_PARTY_COUNT; ++row) {
            hud.SetPassiveName(team, row, row == 2 ? "みんなで踊ろう収穫祭の夜" : "朝市のにぎわい");
            hud.PassivePlayAnimation(team, row);
        }
    }
    pilot.play(0.6);
    picture("hud_passives");
    auto names = root.findByName("passiveEffects1")->findAll<Label>();
    EXPECT_GT(names[2]->object().worldPosition().x, 0);
    // Maps a point one step to the right in the label's own space. Had the label been mirrored
    // along with its side, the point would come out on the left.
    EXPECT_GT(names[2]->object().toWorld().apply(Vec3{1, 0, 0}).x,
              names[2]->object().worldPosition().x);  // not in mirror writing
    pilot.play(2);

    hud.AttributeAnimationPlay(Farming, Industry);
    // Comes while the first is still under way and takes over: the texts are those of the second
    // call.
    hud.AttributeAnimationPlay(Commercial, Farming);
    pilot.play(1.1);
    EXPECT_EQ(named("oldAttributeText").text(), "商業ファンが");
    EXPECT_EQ(named("newAttributeText").text(), "農業ファンに！");
    picture("hud_elements");
}

TEST_F(Hud, RaidCounterCutInAndScores) {
    hud.ChangeBattleScreenUI(BattleStackData::Raid);
    EXPECT_FALSE(root.find<NormalBattleScreenUI>()->isActive());
    auto& raid = *root.find<RaidBattleUI>();
    raid.InitializeSetTurn(10);
    finish(raid.StartTurnCountAnimation(7));
    EXPECT_EQ(named("turnText").color(), (Color{1, 1, 1, 1}));
    finish(raid.StartTurnCountAnimation(8));
    // The count includes the turn that begins: 10 - 8 + 1 = 3. Three turns are shown in orange,
    // while turn 7, with one more, was still white.
    EXPECT_EQ(named("turnText").text(), "3<size=34>ターン</size>");
    EXPECT_EQ(named("turnText").color(), RaidBattleUI::orenge);

    auto& score = **finish(instantiateBattleTemplate<ScoreUIText>("ScoreUIText", &hud.object()));
    score.object().layout.position = {0, -300};
    score.SetOverheadText("1,234");
    for (auto type : {Farming, Industry, Commercial}) score.SetElementText(type, "+411");
    score.ChangeUIPosition(ScoreUIText::Position::Left);
    // A position without a meaning changes nothing, so the text stays aligned to the left.
    score.ChangeUIPosition(ScoreUIText::Position{9});
    EXPECT_EQ(score.GetElementText(Industry).style().align, TextStyle::Align::Left);

    auto& cutIn = *root.find<SkillPerformanceAnimation>();
    SpritePtr first = root.find<AttributeEffect>()->attributeSprite[Farming];
    cutIn.characterScriptable.characterInfos = {{.CharacterSkillImage = first}, {}};
    cutIn.SetSprite(0);
    cutIn.Play("LiveCutIn", 0);
    pilot.play(0.7);
    cutIn.SetSprite(1);  // both come too early
    cutIn.Play("LiveCutIn", 0);
    // The cut-in under way keeps its picture; the second character, who has none, would have
    // emptied it.
    EXPECT_EQ(named<Image>("image").sprite, first);
    picture("hud_raid_cut_in");
    cutIn.ChangePlaySpeed(2);
    // 0.7 s at normal speed and 0.4 s at double speed make 1.5 s of the cut-in, enough for its
    // end.
    pilot.play(0.4);
    EXPECT_FALSE(cutIn.IsPlaying(0));
    EXPECT_FALSE(cutIn.IsPlaying(1));
}

TEST_F(SmallHud, AGroupOfAnimationsPlaysTogether) {
    files::write(folder / "layouts/Group.xml", R"(<BattleAEPlay>
        <AEPlayer id="afterEffects0" settings="LiveLetterSag"><Box id="letter"/></AEPlayer>
        <AEPlayer id="afterEffects1" settings="LiveLetterHop"><Box id="letter"/></AEPlayer>
    </BattleAEPlay>)");
    Object& made = game.app.layouts.load("layouts/Group.xml")->instantiate(root);
    auto& group = *made.get<BattleAEPlay>();
    for (int round = 0; round < 2; ++round) {
        int ends = 0;
        // The callback is called once for each player of the group, not once for the group: two
        // players give 2. The second round shows that the group can be played again.
        group.PlayPlayer([&] { ++ends; });
        pilot.play(0.3);
        EXPECT_TRUE(group.IsPlaying());
        pilot.play(2.5);
        EXPECT_EQ(ends, 2);
    }
}
