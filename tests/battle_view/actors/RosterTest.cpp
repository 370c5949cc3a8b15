/*
 * Checks the dancers on stage: how a new battle refills their places, how they fit the window, and
 * how their states look. Tests alter the staged agents, call cast() to fill the roster from them,
 * and read the result from the figures, motions and effects. Figures and effects need time to
 * arrive or run out, so pilot.play() stands between a change and its check. A state carries a
 * motion, an effect and sometimes a mouth, and all three must go when it ends.
 */
#include <SDL.h>

#include "battle/StagedLive.h"
#include "shell/display/CameraManager.h"

using namespace game;

namespace {

struct Roster : StagedLive {
    // Dereferences the dancer, so the place must be filled.
    static Figure& figureOf(int32_t id) { return dancer(id).skeleton().figure(); }
    static std::string mouthOf(int32_t id) { return std::string(figureOf(id).shown("mouth")); }
};

TEST_F(Roster, EachBattleRefillsItAndLoadsOnlyNewLooks) {
    EXPECT_FALSE(dancer(22).IsCurrentActive());
    dancer(21).skeleton().ChangeFacePattern(StateType::Cold);  // which a load would take away
    agent(21).name = "another";
    agent(21).chara_id = 77;
    agent(12).skin_id = "1005";
    agent(22).chara_id = 78;
    agent(22).skin_id = "0000";
    agent(22).spine_id = "0005";
    // Two agents now claim place 24 and nobody has 23. The dancer found at 24 is D24, and 23 stays
    // empty, as does 25, whose agent is taken off the list.
    agent(23).position_id = 24;
    live.teams[1].agents.pop_back();
    cast();
    EXPECT_EQ(dancer(21).GetCharacterName(), "another");
    EXPECT_EQ(dancer(21).GetCharacterID(), 77);
    EXPECT_EQ(mouthOf(21), "mouth_mask");
    EXPECT_EQ(figureOf(12).skin(), "1005");
    // The skin "0000" stands for no fixed one: the figure gets one from 1014 to 1022.
    EXPECT_THAT(std::string(figureOf(22).skin()), testing::MatchesRegex("101[4-9]|102[0-2]"));
    for (int32_t id : {23, 25}) EXPECT_FALSE(roster().dancerAt(id)) << id;
    EXPECT_EQ(dancer(24).GetCharacterName(), "D24");

    // One whose figure couldn't be had is fetched again for the next battle.
    dancer(14).SetDataAsset("none", "none");
    pilot.play(1);
    EXPECT_FALSE(figureOf(14).data());
    // The failed fetch has left its complaint, which would otherwise fail the check at the end of
    // the test.
    complaints.clear();
    cast();
    EXPECT_TRUE(figureOf(14).data());

    // A look that has yet to be fetched is overtaken by one that is there.
    dancer(11).SetDataAsset("0009", "0009");
    // 0003 is already in use by 13 and applies at once. When 0009 arrives later it must not
    // replace the newer choice.
    dancer(11).SetDataAsset("0003", "0003");
    dancer(11).ChangeAnimation(0, "12_0000_0132", true);
    pilot.play(1);
    EXPECT_EQ(figureOf(11).data(), figureOf(13).data());
    dancer(11).SetDataAsset("0010", "0010");
    pilot.play(1);
    // The new look starts on idle, although a looping 0132 was set before.
    EXPECT_EQ(motionOf(11), kIdle);

    // A battle without teams leaves the dancers of the last one in place.
    live.teams.clear();
    cast();
    EXPECT_TRUE(roster().dancerAt(11));
    // The percentage applies to the opponents' side: 0.6 * 80 / 100 = 0.48, while 11 keeps 0.6. A
    // value of 0 counts as full size.
    roster().SetAllCharacterScale(80);
    EXPECT_FLOAT_EQ(dancer(11).object().scale.y, 0.6f);
    EXPECT_FLOAT_EQ(dancer(21).object().scale.y, 0.48f);
    roster().SetAllCharacterScale(0);
    EXPECT_FLOAT_EQ(dancer(21).object().scale.y, 0.6f);
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(Roster, StaysInSightWithItsMenuWhenTheWindowChanges) {
    auto resize = [&](int width, int height) {
        SDL_SetWindowSize(ShellFixture::game.app.window.handle(), width, height);
        pilot.play(0.2);
    };
    const float place = dancer(11).object().worldPosition().x;
    roster().SetAllCharacterScale(80);
    resize(1080, 1080);  // a quarter of it is black, above and below the interface
    // In a square window half the camera's height is also half its width, so it can bound x.
    const float half = CameraManager::Instance().battleCamera->height / 2;
    for (int32_t id : {11, 15, 21, 25}) {
        EXPECT_LT(std::abs(dancer(id).object().worldPosition().x), half) << id;
    }
    // The interface fills three quarters of the height, so its lower edge lies at -0.75 of the
    // half height.
    EXPECT_GT(field<BattleMenu>().object().findByName("backButton")->worldPosition().y,
              -0.75f * half);
    resize(1440, 1080);
    // 1440 is three quarters of 1920, and 0.6 * 0.75 = 0.45; the opponents' 80% still applies on
    // top, which gives 0.36.
    EXPECT_FLOAT_EQ(dancer(11).object().scale.y, 0.45f);
    EXPECT_FLOAT_EQ(dancer(21).object().scale.y, 0.36f);

    // The window grows back while another screen is in front, and the dancers must still return to
    // their first place.
    screens.ChangeScreen(ScreenName::CityHome);
    waitFor("home", [&] { return isInFront(ScreenName::CityHome); });
    resize(1920, 1080);
    EXPECT_FLOAT_EQ(dancer(11).object().worldPosition().x, place);
}

TEST_F(Roster, EveryStateShowsOnBothSidesAndEnds) {
    using enum StateType;
    const struct {
        StateType state;
        const char *effect, *girl, *opponent, *mouth = nullptr;
    } kStates[] = {
        {Sleep, "Sleep", "0092", "0092", "mouth_B"},
        {Cold, "Cold", "0010", "0010", "mouth_mask"},
        {PokerFace, "Pokerface", "0010", "0010", "mouth_B"},
        {Negative, "Negative", "0092", "0092", "mouth_B"},
        {Positive, "Positive", "0102", "0010"},
        {Charm, "Charm", "0010", "0010", "mouth_C"},
        {ParameterDown, "ParameterDown", "0092", "0092", "mouth_E"},
        {ParameterUp, "ParameterUp", "0132", "0132"},
        {SkillInvocationDown, "SkillDown", "0092", "0092", "mouth_mask"},
        {SkillInvocationUp, "SkillUp", "0020", "0010"},
        {LuckyGirl, "LuckyGirl", "0020", "0010"},
        {UnLuckyGirl, "Unlucky", "0092", "0092"},
    };
    hud().AllStop();
    constexpr int32_t kPlaces[] = {11, 13, 14, 15};  // and those across from them
    // Takes four states per round, each on a girl and on the opponent ten places on. The number of
    // states has to be a multiple of four, or first + i would run past the table.
    for (size_t first = 0; first < std::size(kStates); first += std::size(kPlaces)) {
        for (size_t i = 0; i < std::size(kPlaces); ++i) {
            for (int32_t id : {kPlaces[i], kPlaces[i] + 10}) put(id, kStates[first + i].state);
        }
        pilot.play(0.3);
        // Interrupts the girls with a passing motion; three seconds later they must be back in the
        // motion of their state.
        for (int32_t id : kPlaces) dancer(id).ChangeAnimation(0, "12_0000_0030", false);
        pilot.play(3);
        picture(text("live_states_", first / std::size(kPlaces) + 1));
        for (size_t i = 0; i < std::size(kPlaces); ++i) {
            auto [state, effect, girl, opponent, mouth] = kStates[first + i];
            for (auto [id, motion] : {std::pair(kPlaces[i], girl), {kPlaces[i] + 10, opponent}}) {
                SCOPED_TRACE(text(effect, " at ", id));
                EXPECT_EQ(motionOf(id), text("12_0000_", motion));
                EXPECT_EQ(effectsOf(id), effect);
                // A state without a mouth in the table is not checked for one.
                if (mouth) EXPECT_EQ(mouthOf(id), mouth);
                dancer(id).SetBuffState(None);
                EXPECT_EQ(motionOf(id), kIdle);
                EXPECT_EQ(mouthOf(id), "mouth_A");
                EXPECT_EQ(dancer(id).object().childCount(), 1u);  // her shadow
            }
        }
    }

    // Of several the most urgent shows, with the effect of the newest.
    const data::buff_status both[] = {{.buff_type = 1, .priority = 2},
                                      {.buff_type = 6, .priority = 1}};
    put(11, Charm);
    put(12, Cold);
    for (int32_t id : {11, 12}) dancer(id).ChangeState(Sleep, both);
    pilot.play(0.5);
    EXPECT_EQ(effectsOf(11), "Charm");
    EXPECT_EQ(dancer(12).GetMyState(), Charm);
    EXPECT_EQ(effectsOf(12), "Sleep");

    // An effect that has run out on her and serves another is no longer hers to stop.
    dancer(13).PlayEffect(false, EffectName::BuffCancel);
    pilot.play(0.3);
    waitFor("its end", [&] { return effectsOf(13).empty(); });
    dancer(14).PlayEffect(false, EffectName::BuffCancel);
    put(13, Cold);
    pilot.play(0.2);
    EXPECT_EQ(effectsOf(14), "BuffCancel");
    EXPECT_THAT(complaints, testing::IsEmpty());
}

}  // namespace
