/*
 * Drives a SkeletonDataManager through loading, playing, queueing and stopping, and reads back
 * what the figure shows. The fixture downloads the asset list, gives the manager its owner and
 * loads "0001" before each test body runs. The owner closes the circle: it tells the manager the
 * current state and, asked to change the face, calls back into the same manager. Tests move time
 * with the pilot or single engine frames, then compare animation names, skins and slots.
 */
#include "assets/framework/Orvanta.h"
#include "assets/loading/DataLoader.h"
#include "battle_view/actors/AnimationNameList.h"
#include "battle_view/actors/SkeletonDataManager.h"
#include "battle_view/field/EffectManager.h"
#include "net/SampleWorld.h"

using namespace game;
using StateType = SkillConfigration::StateType;

namespace {

const std::string kIdle = ANIMATIONNAME_LIST::kIdle;

struct Owner : SkeletonOwner {
    StateType state = StateType::None;
    StateType GetMyState() const override { return state; }
    void ChangeFacialState(StateType shown) override {
        auto& girl = *object().get<SkeletonDataManager>();
        girl.Play(0, ANIMATIONNAME_LIST::GetAnimNameforState(shown, false), true);
        girl.ChangeFacePattern(shown);
    }
    void ResetSkeletonLod() override {}
};

struct Skeleton : SampleWorld {
    Skeleton() {
        result(Orvanta::AssetBundle_DownloadAssetBundleListFromUrlManually(
            AppDefine::LATEST_ABLIST_DLURL(), 10));
        girl.InitializeInstance(1, &owner);
        load("0001", "0001");
    }
    // Waits for the end of the load but doesn't check its outcome, so it serves as well for data
    // that can't be had.
    void load(const std::string& skeleton, const std::string& skin) {
        auto run = start(bag, girl.SetDataAsset(skeleton, skin));
        waitFor("her look", [&] { return run->isDone(); });
    }
    // Puts "|" after each slot, empty or not, so the place of a name tells its slot:
    // "||eye_variation_J|mouth_B||" has nothing in either eye nor in the last slot.
    std::string face() {
        std::string all;
        for (auto slot : {"eye_l", "eye_r", "eye_variation", "mouth", "head_ bad"})
            all += std::string(girl.figure().shown(slot)) + "|";
        return all;
    }

    // The order matters: both components are added to object, and all three exist before the
    // constructor body passes owner on.
    Object& object = Engine::get().root().add("girl");
    SkeletonDataManager& girl = object.add<SkeletonDataManager>();
    Owner& owner = object.add<Owner>();
};

TEST_F(Skeleton, GoesBackToHerRestOrHerState) {
    EXPECT_EQ(girl.GetAnimationName(0), kIdle);
    girl.Play(0, "12_0000_0030", false);
    pilot.play(girl.GetCurrentAnimatioFinishTime(0) * 0.9);
    EXPECT_FALSE(girl.GetIsFinishAnimation(0));
    Engine::get().frame(0.5);  // which steps over the end
    EXPECT_TRUE(girl.GetIsFinishAnimation(0));
    EXPECT_EQ(girl.GetAnimationName(0), kIdle);

    // With a state set, the end of a motion leads to the looping motion of that state instead of
    // kIdle.
    owner.state = StateType::Sleep;
    girl.Play(0, "12_0000_0110", false);
    pilot.play(2);
    EXPECT_EQ(girl.GetAnimationName(0), "12_0000_0092");
    EXPECT_EQ(face(), "||eye_variation_J|mouth_B||");
    // Positive leaves the face of Sleep as it was, while None puts the plain eyes and mouth back
    // and empties the variation.
    girl.ChangeFacePattern(StateType::Positive);
    EXPECT_EQ(face(), "||eye_variation_J|mouth_B||");
    girl.ChangeFacePattern(StateType::None);
    EXPECT_EQ(face(), "eye_l_A|eye_r_A||mouth_A||");
}

TEST_F(Skeleton, PlaysAQueueAndCompletesItsLoop) {
    // The flags go with the names in order: "12_0000_0131" plays once, then "12_0000_0132" loops.
    girl.Play(0, ANIMATIONNAME_LIST::GetAnimName(ANIMATIONNAME_LIST::kWinKey), {false, true});
    pilot.play(0.9);
    EXPECT_EQ(girl.GetAnimationName(0), "12_0000_0131");
    pilot.play(0.2);
    EXPECT_FALSE(girl.IsPlayAnimation(0));
    pilot.play(3);
    EXPECT_EQ(girl.GetAnimationName(0), "12_0000_0132");
    EXPECT_TRUE(girl.IsPlayAnimation(0));
    girl.Stop(2, 0.3f);
    // Outlasts the 0.3 given to Stop; progress then reads -1, which no running animation has.
    pilot.play(0.4);
    EXPECT_EQ(girl.GetCurrentAnimationProgress(0), -1);
}

TEST_F(Skeleton, TakesTheNewerOfTwoLoadsWithItsSkins) {
    FigureDataPtr kept = girl.figure().data();
    // Left running while the next load starts, so the older request may finish last and still must
    // not replace the newer one.
    auto slow = start(bag, girl.SetDataAsset("0002", "0002"));
    load("0001", "1005");
    waitFor("the older load", [&] { return slow->isDone(); });
    EXPECT_EQ(girl.figure().data(), kept);
    EXPECT_EQ(girl.figure().skin(), "1005");

    load("0002", "default");
    // The number becomes a skin name of four digits: 2 gives "0002".
    girl.SetSkin(2);
    EXPECT_EQ(girl.figure().skin(), "0002");
    EXPECT_TRUE(girl.CheckFindAnimation("12_0002_0010"));
    EXPECT_GT(girl.GetPartsPosition("head", true).y, 2);

    FigureDataPtr second = girl.figure().data();
    // Drops a single entry, that of "0001": "0002" still comes back as the same object, but "0001"
    // is then read into a new one.
    DataLoader::RemoveAtFirst();
    EXPECT_EQ(result(DataLoader::Load("", "0002")), second);
    load("0001", "0001");
    EXPECT_NE(girl.figure().data(), kept);
}

TEST_F(Skeleton, HoldsNothingUpForWhatIsMissing) {
    // Declared before the listener and so destroyed after it, which keeps the captured reference
    // valid.
    std::vector<std::string> lines;
    LogListener listener([&](LogLevel, const std::string& line) { lines.push_back(line); });
    load("0001", "4444");
    girl.SetSkin(5555);
    girl.Play(0, "12_0002_0010", false);
    // A motion that doesn't exist counts as finished at once, so a caller waiting for its end goes
    // on.
    EXPECT_TRUE(girl.GetIsFinishAnimation(0));
    EXPECT_EQ(girl.GetAnimationName(0), kIdle);

    load("0777", "0777");
    girl.Play(0, "12_0000_0030", false);
    girl.ChangeFacePattern(StateType::Cold);
    pilot.play(0.1);
    // With no figure loaded both answers are true, so neither a wait for the start nor one for the
    // end hangs.
    EXPECT_TRUE(girl.GetIsFinishAnimation(0) && girl.IsPlayAnimation(0));
    for (auto missing : {"4444", "5555", "12_0002_0010", "0777"})
        EXPECT_THAT(lines, testing::Contains(testing::HasSubstr(missing)));
}

TEST_F(Skeleton, ShowsAMotionsEffectOverHerselfAndOnlyInTheLive) {
    Engine::get().root().add("effects").add<EffectManager>();
    object.setLocalPosition({3, -1});
    // No quest screen has been set yet, so the motion plays without its effect.
    girl.Play(0, "12_0000_0060", false);
    pilot.play(2);
    EXPECT_EQ(object.childCount(), 0u);

    auto quest = std::make_shared<ScreenManager::ScreenStatus>();
    quest->screenid = "ScreenQuest";
    ScreenManager::Instance().SetLastScreen(quest);
    girl.Play(0, "12_0000_0060", false);
    waitFor("the kiss", [&] { return object.childCount() > 0; });
    EXPECT_GE(girl.GetCurrentAnimationTime(0), 0.65f);
    // The effect sits 1.5 above her own place: -1 + 1.5 = 0.5.
    EXPECT_EQ(object.child(0).worldPosition().xy(), (Vec2{3, 0.5f}));
}

TEST(AnimationNames, AreFoundByKeyAndCharacter) {
    using List = ANIMATIONNAME_LIST;
    EXPECT_EQ(List::GetAnimKey("12_0000_0131"), 13);
    // Second in the queue of the win, this name leads to no key and gives 0; key 0 in turn has no
    // names.
    EXPECT_EQ(List::GetAnimKey("12_0000_0132"), 0);
    EXPECT_THAT(List::GetAnimName(15, 12), testing::ElementsAre("12_0012_0010"));
    EXPECT_TRUE(List::GetAnimName(0).empty());
    // The last four digits of the id make the middle part: 10023 gives 0023, and 12345 gives 2345.
    EXPECT_TRUE(List::IsUniqueSkillAnimation(10023, "12_0023_0010"));
    EXPECT_EQ(List::CreateUniqueSkillAnimationName(12345), "12_2345_0010");
}

}  // namespace
