/*
 * Declares the combats of one route: the data of their course and the component that plays it. The
 * course is a list of pairs, one result for each side, along with the number of fighters that each
 * side brings. The component takes its labels from two side panels and keeps one figure per side.
 * Sides are numbered by INDEX_LEFT and INDEX_RIGHT throughout, and 1 - side is the other one.
 */
#pragma once

#include <array>
#include <functional>
#include <string>
#include <vector>

#include "engine/timeline/Timeline.h"
#include "events/gvg/map/GvgMap.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// Only a Ref to it is held here, so the battle's headers are needed in the source file alone.
class CharacterUnit;

enum class GvgResultType { Lose = -1, Draw, Win };
// showResult takes the value less one as the index of a picture, so None has to stay first.
enum class GvgProgressResult {
    None,
    OffenceSucceeded,
    OffenceFailed,
    DefenseSucceeded,
    DefenseFailed
};
enum class SkeletonCtrlType { None, Performance, Animation_Wait, Animation_Win, Animation_Lose };

struct GvgProgressCombatResult {
    int AgentId = 0;
    std::string PlayerName, Message;
    // Starts as Draw, whose value is zero; createProgressData then sets Win or Lose.
    GvgResultType Result{};
};
struct GvgProgressCombatResultPair {
    GvgProgressCombatResult ResultL, ResultR;

    auto& of(size_t side) { return side == GvgMap::INDEX_LEFT ? ResultL : ResultR; }
    // Looks at the left result alone: unless that is a Win, the left is the loser.
    size_t loser() const {
        return ResultL.Result == GvgResultType::Win ? GvgMap::INDEX_RIGHT : GvgMap::INDEX_LEFT;
    }
};
struct GvgProgressParam {
    GvgMap::Direction DirectionOwner{};          // who holds the point
    int PutAgentCountL = 0, PutAgentCountR = 0;  // fighters that each side brings
    std::vector<GvgProgressCombatResultPair> ListGvgProgressCombatResultPair;
};

// What is told of one side of a combat.
class GvgProgressGuildInfoCtrl : public Component {
public:
    Label *TextAgentCount, *TextPlayerName, *TextMessageBase, *TextDamage;
    Object* ImageBuff;
    WIDGETS(TextAgentCount, TextPlayerName, TextMessageBase, TextDamage, ImageBuff)
};

// The four combats on one route, in which the winner stays on. Coins decide them.
class GvgProgressCtrl : public Component {
public:
    explicit GvgProgressCtrl(Object& skeletonBase) : mSkeletonBase(&skeletonBase) {}

    bool CombatFinished = false;
    // perform holds a reference into this while it runs, so it must not be replaced without ending
    // that routine.
    GvgProgressParam gvgProgressParam;

    void Initialize();
    // From where it stands so many seconds into the live.
    void Play(std::function<void()> onProgressCompleted_, float time_elapsed);
    // Ends the play at once, without calling onProgressCompleted.
    void Terminate();
    void removeUnits();

    static GvgProgressParam createProgressData();
    static int getAgentIdAtRandom();
    // Drops the ten thousands: 10015 becomes 15.
    static int translateAgentIdToSkeletonId(int agent_id) { return agent_id % 10000; }

private:
    // A fighter's figure.
    struct SkeletonUnit {
        Ref<CharacterUnit> ObjUnit;
        GvgMap::Direction Dir{};  // where she looks
        // The motion asked for last, which is begun once she is loaded.
        SkeletonCtrlType wanted{};
        // True only after her data has been set; until then motions are just noted in wanted.
        bool isLoaded = false;
        Bag load;
    };

    Routine<> perform(float time_elapsed);
    Routine<> fight(size_t loser);
    void showResult(size_t loser);
    void showBadges(bool on);

    void skeletonSetup(size_t side, int agent_id, bool active_delay);
    Routine<> loadSkeleton(size_t side, int skeleton, bool active_delay);
    Routine<> OnCompleteSkeletonLoad(size_t side, int skeleton);
    static void skeletonCtrl(SkeletonUnit& unit, SkeletonCtrlType type);
    void skeletonUnitsCtrl(SkeletonCtrlType type);
    static void remove(SkeletonUnit& unit);
    // Left first, so that a side's number is its index.
    std::array<GvgProgressGuildInfoCtrl*, 2> sides() const {
        return {gvgProgressGuildInfoL, gvgProgressGuildInfoR};
    }
    std::array<Object*, 4> results() const {  // in the order of GvgProgressResult
        return {imageOffenceSucceeded, imageOffenceFailed, imageDefenseSucceeded,
                imageDefenseFailed};
    }

    Object *imageOffenceSucceeded, *imageOffenceFailed, *imageDefenseSucceeded, *imageDefenseFailed,
        *imageResultWin, *imageResultLose;
    TemplateSlot* characterUnitTemplate;
    GvgProgressGuildInfoCtrl *gvgProgressGuildInfoL, *gvgProgressGuildInfoR;
    WIDGETS(imageOffenceSucceeded, imageOffenceFailed, imageDefenseSucceeded, imageDefenseFailed,
            imageResultWin, imageResultLose, characterUnitTemplate, gvgProgressGuildInfoL,
            gvgProgressGuildInfoR)

    Ref<Object> mSkeletonBase;
    // May be empty; showResult calls it last, when the picture and the counts are in place.
    std::function<void()> onProgressCompleted;
    std::array<SkeletonUnit, 2> skeletonUnits;
    // Holds the running performance and the tweens of the damage labels, but not the loading of
    // figures.
    Bag disposable;
};

}  // namespace game
