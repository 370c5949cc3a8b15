/*
 * Plays the crowd on a bare field and checks where its persons stand, which element each has and
 * to whom they run. CrowdField makes the persons once, and beginTurn then activates some, deals
 * out the elements and lets them walk in. The manager's routines are run to their end by finish,
 * but the walks they start need time, so the tests play on before they look at positions. Persons
 * who have left the field stand at a height of -10 or below.
 */
#include "battle/crowd/TraficPersonManager.h"
#include "battle/crowd/TraficUnitAfterEffect.h"
#include "battle_view/BattleTemplates.h"
#include "battle_view/field/BareField.h"

using namespace game;
using CommonEnum::Commercial;
using CommonEnum::Farming;
using CommonEnum::Industry;

namespace {

struct CrowdField : BareField {
    Ref<TraficPersonManager> crowd =
        *finish(instantiateBattleTemplate<TraficPersonManager>("TraficPersonManager", &root));

    explicit CrowdField(int width = 1920, int height = 1080) : BareField(width, height) {
        finish(crowd->CreateTraficPerson(205));
    }
    // Guests come in the order farming, industry, commercial, and no more than 200 are shown.
    // Activation comes first, as the elements are dealt to active persons, and the walk begins
    // when both are settled.
    void beginTurn(std::array<int, 3> guests) {
        int total = std::min(200, guests[0] + guests[1] + guests[2]);
        finish(crowd->ChangeActivate(total));
        finish(crowd->ChangeElementTypeTraficPerson(guests, total));
        crowd->InitMove();
        pilot.play(0.9);
    }
    static Vec3 placeOf(const TraficPerson& person) { return person.object().worldPosition(); }
    // Inactive persons stay in the list but are left out of the count.
    int count(auto fits) const {
        return static_cast<int>(std::ranges::count_if(crowd->people(), [&](TraficPerson* person) {
            return person->GetCurrentActive() && fits(*person);
        }));
    }
    int countOf(CommonEnum::UnitElementType type) const {
        return count([&](TraficPerson& person) { return person.GetUnitElementType() == type; });
    }
    int onField() const {
        return count([](TraficPerson& person) { return placeOf(person).y > -10; });
    }
};

struct Crowd : testing::Test, CrowdField {};

}  // namespace

TEST_F(Crowd, ATurnFromEntryToCheers) {
    EXPECT_EQ(crowd->GetCurrentTraficPeoplesCount(), 200);
    beginTurn({70, 70, 90});
    // 230 guests are cut to 200. The first two elements keep their 70 each, and the last gets the
    // remaining 60.
    EXPECT_EQ(countOf(Commercial), 60);
    for (TraficPerson* person : crowd->people()) {
        // The persons are spread evenly over a depth of 3: number 100 stands at -0.5, number 200
        // at -2. Lower ones have the higher order.
        EXPECT_NEAR(placeOf(*person).y, 1 - 3 * person->UnitNum / 200.0, 1e-4);
        EXPECT_EQ(person->object().get<SortGroup>()->order, person->UnitNum + 100);
    }
    picture("crowd_1_entered");

    // A share of 1 draws an element to -1.2 and a share of 0 to 1.2. NaN, as from a division of
    // nothing by nothing, leaves it where it was.
    finish(crowd->UpdateTraficPersonMovement({1, std::nanf(""), 0}, 4));
    pilot.play(5.1);
    for (TraficPerson* person : crowd->people()) {
        const float goals[] = {-1.2f, person->mSavePotision.x, 1.2f};
        float goal = goals[person->GetUnitElementType()];
        // Somebody whose saved place is within 0.01 of -1 or 1 on the goal's side needn't have
        // moved to the goal.
        bool staysNearItsSide = std::abs(person->mSavePotision.x - goal / 1.2f) <= 0.01f;
        EXPECT_TRUE(staysNearItsSide || std::abs(placeOf(*person).x - goal) < 1e-4) << goal;
    }
    picture("crowd_2_drifted");

    // The number says how many run to the left, and the rest run to the right. 99 is more than the
    // 70 there are, so 70 + 30 + 0 make the 100 counted below.
    crowd->SetGoalTraficPerson(Farming, 99);
    crowd->SetGoalTraficPerson(Industry, 30);
    crowd->SetGoalTraficPerson(Commercial, 0);
    int arrivals = 0, cheers = 0;
    finish(crowd->MoveAllTraficPerson([&] { ++arrivals; }));
    pilot.play(0.85);
    EXPECT_EQ(count([](TraficPerson& person) { return placeOf(person).x < 0; }), 100);
    picture("crowd_3_gathering");
    pilot.play(0.7);
    // The callback comes once for the whole crowd, not for each person.
    EXPECT_EQ(arrivals, 1);
    EXPECT_EQ(onField(), 0);

    auto& after = *root.findByTag("TraficAE")->get<TraficUnitAfterEffect>();
    after.PlayPlayer([&] { ++cheers; });
    pilot.play(0.25);
    after.PlayEnenmy();
    pilot.play(0.3);
    picture("crowd_4_cheers");
    finish(after.EnemyAEReset(true, false));
    EXPECT_EQ(cheers, 3);
    EXPECT_TRUE(after.object().findAll<AEPlayer>().back()->CheckPlay());
    EXPECT_THAT(complaints, testing::IsEmpty());
}

TEST_F(Crowd, SkillsChangeElementsAndCallGuestsAway) {
    beginTurn({12, 8, 10});
    // One more person is active than there are guests, here 31 for 30. The counts of 26 and 16
    // further down follow from this.
    EXPECT_EQ(crowd->FeatchCurrentActiveUnitCount(), 31);
    data::result_process process;
    // The process tells how many stay commercial. 20 is more than the 10 there are, so nobody
    // changes; 4 lets six change; -3 counts as 0. The sum with industry stays 18.
    for (auto [staying, expected] : {std::pair(20, 10), {4, 4}, {-3, 0}}) {
        process.display_visitor.commerce = staying;
        finish(crowd->ChangeAttributeUnit(Commercial, Industry, process));
        EXPECT_EQ(countOf(Commercial), expected);
        EXPECT_EQ(countOf(Industry), 18 - expected);
    }
    pilot.play(0.8);
    picture("crowd_changed");

    // They run to whoever has called them, count as hers, and don't come back.
    for (TraficPerson* person : crowd->people()) person->InGoalPoint = TraficPerson::Enemy;
    finish(crowd->MoveDirectGetCitizen(Industry, 5, TraficPerson::Player));
    pilot.play(0.8);
    EXPECT_EQ(count([](TraficPerson& person) { return placeOf(person).x < -1; }), 5);
    picture("crowd_called");
    pilot.play(0.8);
    finish(crowd->UpdateTraficPersonMovement({0, 0, 0}, 4));
    pilot.play(5.1);
    // The five who were called are gone for this turn: 31 - 5 = 26.
    EXPECT_EQ(onField(), 26);
    process.display_visitor.industry = 15;
    finish(crowd->ChangeAttributeUnit(Industry, Farming, process));
    EXPECT_EQ(countOf(Industry), 15);
    pilot.play(2);
    // The goal of 7 includes the five who have already run to the player, so two more set out.
    crowd->SetGoalTraficPerson(Industry, 7);
    finish(crowd->MoveAllTraficPerson({}));
    pilot.play(0.9);
    EXPECT_EQ(count([](TraficPerson& person) {
                  return placeOf(person).x < 0 && placeOf(person).y > -10;
              }),
              7 - 5);
    pilot.play(0.7);
    for (TraficPerson* person : crowd->people()) EXPECT_FALSE(person->object().child(0).isActive());
}

TEST_F(Crowd, AGatheringOfNobodyCallsBackAtOnce) {
    // As one more than the number is activated, -1 is what leaves nobody on the field.
    finish(crowd->ChangeActivate(-1));
    int arrivals = 0;
    // Started without playing a frame, so the callback has to come during the call itself.
    start(bag, crowd->MoveAllTraficPerson([&] { ++arrivals; }));
    EXPECT_EQ(arrivals, 1);
}

TEST_F(Crowd, WalksThatWereEndedStayEnded) {
    // All three ways must end the walks without the callback of the gathering. StopWalks leaves
    // the 16 where they are, while the other two take them off the field.
    for (auto end : {&TraficPersonManager::StopWalks, &TraficPersonManager::SetStartPosition,
                     &TraficPersonManager::AllTraficUnitReset}) {
        beginTurn({5, 5, 5});
        finish(crowd->MoveAllTraficPerson([] { ADD_FAILURE() << "somebody has arrived"; }));
        std::invoke(end, *crowd);
        pilot.play(2);
        EXPECT_EQ(onField(), end == &TraficPersonManager::StopWalks ? 16 : 0);
    }
}

TEST(NarrowCrowd, IsSmallerAndStandsLower) {
    CrowdField field(1440, 1080);
    field.beginTurn({3, 3, 3});
    for (TraficPerson* person : field.crowd->people()) {
        if (!person->GetCurrentActive()) continue;
        EXPECT_FLOAT_EQ(person->object().scale.x, 0.73f);
        // Nine guests make ten active persons, so the depth of 3 gives steps of 0.3. The row
        // starts at 0.8 instead of the 1 of the wide screen.
        EXPECT_NEAR(field.placeOf(*person).y, 0.8 - 0.3 * person->UnitNum, 1e-4);
    }
}
