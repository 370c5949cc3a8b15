#pragma once

#include <cstdint>
#include <memory>

namespace game {

// The story that a stage tells before its boss battle, or after it.
class AdventureBase {
public:
    enum class AdventureType { Before, After };
    enum class LockType { Before = 1, After };
    enum class PlayMode { None, Play, Pause, Finish };

    // One that couldn't be opened, or has been taken away, is over.
    bool IsPlaying() const;
    static bool HasAdventure(int32_t stageId, LockType lockType);
    bool HasAdvData(int32_t stageId) const { return HasAdventure(stageId, lockType()); }
    void Play(int32_t stageId);  // nothing while it plays, or where there is no such story

    const AdventureType adventureType;

protected:
    explicit AdventureBase(AdventureType type) : adventureType(type) {}

private:
    void AdvPlay(int32_t stageId);
    LockType lockType() const {
        return adventureType == AdventureType::Before ? LockType::Before : LockType::After;
    }

    // Shared with the story player, who may end long after this is gone.
    std::shared_ptr<PlayMode> playMode = std::make_shared<PlayMode>();
};

struct AdventureBattleBefore : AdventureBase {
    AdventureBattleBefore() : AdventureBase(AdventureType::Before) {}
};
struct AdventureBattleAfter : AdventureBase {
    AdventureBattleAfter() : AdventureBase(AdventureType::After) {}
};

}  // namespace game
