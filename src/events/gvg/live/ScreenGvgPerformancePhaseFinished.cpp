/*
 * Shows how a live has ended: its number and a sound, then the headings and the points' results
 * one after another. After a pause it calls the opener's callback and either removes itself or,
 * after the last live, opens the day's result. The rows are fixed samples and don't come from the
 * combats.
 */
#include "events/gvg/live/ScreenGvgPerformancePhaseFinished.h"

#include "events/gvg/map/ScreenGvgMap.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"

namespace game {

using GvgMap::Direction;

void GvgPointResultCtrl::Initialize(const std::string& point_name, Direction dir_win_guild) {
    auto show = [](Label& label, bool isWon) {
        label.setText(isWon ? "WIN" : "LOSE");
        label.setColor(isWon ? Color{1, 1, 0, 1} : Color{1, 1, 1, 0.5f});
    };
    textPointName->setText(point_name);
    // There is no draw: whatever isn't Left counts as a win of the right.
    show(*textResultL, dir_win_guild == Direction::Left);
    show(*textResultR, dir_win_guild != Direction::Left);
}

Routine<> ScreenGvgPerformancePhaseFinished::perform() {
    const auto live = announceLive(*textLiveCount);
    const bool isLast = live.PhaseIndex >= ScreenGvgMap::kLives;
    if (auto* map = ScreenGvgMap::loaded(); map && isLast) {
        map->TelopControl(
            ScreenGvgMap::TelopControlType::ClearAndAdd,
            TextManager::instance().getOr("GVG_MAP_TELOP_LIVE_END", "Live is Finished."));
    }
    MySoundManagerScript::Instance().PlaySE(SOUND_SE_NUM::GVG_END);

    std::vector<std::pair<double, Object*>> reveal{
        {0.4, imageFinish}, {0.4, gridGuild}, {0.2, gridPointResult}};
    // The rows must exist before the hiding below, so that they start hidden too. With four rows
    // the parts come at 0.4, 0.8 and 1 second and the rows from 1.2 to 1.8, and the pause ends at
    // 4.
    for (Object* row : addRows()) reveal.emplace_back(0.2, row);
    for (auto [wait, part] : reveal) part->setActive(false);
    for (auto [wait, part] : reveal) {
        co_await seconds(wait);
        part->setActive(true);
    }
    co_await seconds(0.2 + 2);

    if (live.OnPerformanceFinished) live.OnPerformanceFinished();
    if (!isLast) co_return ScreenManager::Instance().RemoveScreen(ScreenID);
    // This overlay isn't removed here, for the routine has to last until the result is loaded and
    // added. The result then removes it.
    co_await open(ScreenName::GvgPerformanceResult);
}

std::vector<Object*> ScreenGvgPerformancePhaseFinished::addRows() {
    constexpr std::pair<const char*, Direction> kSamples[] = {{"壁1", Direction::Left},
                                                              {"平地2", Direction::Right},
                                                              {"壁3", Direction::Left},
                                                              {"平地4", Direction::Right}};
    // Clears the rows of an earlier showing, which would otherwise be added to.
    gridPointResult->destroyChildren();
    std::vector<Object*> listPointResult;
    for (auto [name, winner] : kSamples) {
        auto& row = gvgPointResultTemplate->kept->instantiate<GvgPointResultCtrl>(*gridPointResult);
        row.Initialize(name, winner);
        listPointResult.push_back(&row.object());
    }
    return listPointResult;
}

}  // namespace game
