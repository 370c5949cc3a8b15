// The steps of the tutorial as the sample server keeps them.
#include "net/SampleWorld.h"
#include "records/master/MasterConstants.h"

using namespace game;
using Step = tutorial_sequence_label_DEF;

namespace {

struct Steps : SampleWorld {
    int32_t idOf(int32_t label) const { return pool.getTutorialSequenceByLabel(label); }
    // Tells whether the server takes a step. A refusal shows an error dialog, which has to be
    // accepted before the call finishes, and then leaves a null result.
    bool saves(int32_t step) {
        auto saving = start(bag, call(NetworkManager::callTutorialStepSave, step));
        waitFor("the answer", [&] {
            if (pilot.find("button_Type1_OK")) pilot.tap("DialogNetworkError/button_Type1_OK");
            return saving->isDone();
        });
        return saving->result().value() != nullptr;
    }
};

TEST_F(Steps, OnlyTheNextThePresentAndTheSkipAreTakenAndGiftsComeOnce) {
    constexpr int32_t kSkipped = 99999;
    server->play("first_draw");
    logIn();
    const int64_t prisms = pool.getRealMoneyCoin();
    // The order matters, as each accepted row moves the account. Steps behind, too far ahead or
    // not next are refused; GACHA and then GACHAEND are taken, the skip works from there and may
    // be repeated, and after it END is refused.
    const std::pair<int32_t, bool> asked[] = {{idOf(Step::BATTLE1_1), false},
                                              {idOf(Step::FORMATION), false},
                                              {idOf(Step::GACHA) + 1, false},
                                              {idOf(Step::GACHA), true},
                                              {idOf(Step::GACHAEND), true},
                                              {kSkipped, true},
                                              {kSkipped, true},
                                              {idOf(Step::END), false}};
    for (auto [step, isTaken] : asked) {
        const int32_t before = pool.getTutorialSequenceID();
        EXPECT_EQ(saves(step), isTaken) << step;
        // A refused step must leave the client's own record where it was.
        EXPECT_EQ(pool.getTutorialSequenceID(), isTaken ? step : before);
    }
    // Although the skip was taken twice, the gifts are 40 and 50, not 80 and 100.
    EXPECT_EQ(pool.getItemHaveNum(11003), 40);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms + 50);
}

}  // namespace
