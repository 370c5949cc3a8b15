#pragma once

#include <array>

#include "base/Game.h"
#include "battle/BattleType.h"

namespace game {

// The buttons beside the live. For now it only remembers what it is told.
class BattleMenu : public Component {
public:
    enum class BossChallenge { Still, Possible, Reserved };

    static constexpr int kArrows = 10;

    void SetBossChallengeData(BossChallenge state) { bossChallenge = state; }
    void ChangeArrowActive(int count) { shownArrows = count; }
    void ChangeBossProgressBar(int index, float alpha, float /*seconds*/) {
        if (index >= 0 && index < shownArrows && index < kArrows) arrowAlphas[index] = alpha;
    }
    void UpdateStageName(int32_t rate) { winRate = rate; }
    void ChangeButtonInteractive(BattleStackData type) { battleType = type; }
    void PushPossibleSkipButton() { isSkipPossible = true; }
    void ChangeAlphaBG(int alpha) { backgroundAlpha = alpha; }

    BossChallenge bossChallenge = BossChallenge::Still;
    int shownArrows = 0, backgroundAlpha = 1;
    std::array<float, kArrows> arrowAlphas{};
    int32_t winRate = 0;
    BattleStackData battleType = BattleStackData::None;
    bool isSkipPossible = false;
};

}  // namespace game
