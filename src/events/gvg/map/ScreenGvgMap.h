/*
 * Declares the screen that ties the board, the combats, the agent panel and the chat together.
 * phaseType and phaseIndex are its central state: updatePhase sets them, and the titles, countdown
 * and combats follow from them. The points, routes and combat views are made once in AwakeAsync
 * and kept in lists whose order the code relies on. What runs for a time sits in three bags, which
 * endPhase empties at each change of phase and on hiding.
 */
#pragma once

#include <array>
#include <vector>

#include "engine/timeline/Timeline.h"
#include "events/gvg/live/GvgProgressCtrl.h"
#include "events/gvg/map/GvgAgents.h"
#include "events/gvg/map/GvgBoard.h"
#include "events/gvg/map/OutlineEffect.h"
#include "net/NetworkManager.h"
#include "social/chat/CityChatViewBase.h"
#include "startup/home/HomeTelopNewsScript.h"

namespace game {

// The field of the world live, with the guild's chat and the player's girls beside it. The time of
// day leads it through its phases (GvgPhases.cpp); all that happens on it is made up here.
class ScreenGvgMap : public ScreenBase {
public:
    enum class GvgPhaseType { None, Disable, Prepare, Progress, Interval, Result };
    enum class TelopControlType { Clear = -1, Add, ClearAndAdd };
    static constexpr int kRoutes = 4, kLives = 4;
    static ScreenGvgMap* loaded();  // or null

    Routine<> AwakeAsync() override;
    void OnEnabledScreen() override;
    void OnBackKey() override;
    void OnDisableScreen() override;

    // --- the phases ---
    void FixPhase(bool combat_end);
    void updatePhase(GvgPhaseType phaseType_, int phaseIndex_);
    float getTimeElapsed() const;  // seconds of this phase
    // Coming back asks the clock anew, so phases that passed in the meantime are skipped and the
    // current one is entered afresh.
    void OnApplicationPause(bool pause) { pause ? onSuspend() : onResume(); }
    void onSuspend() {}  // the phases go by the clock
    void onResume() { FixPhase(false); }
    void terminateProgresses();
    void removeUnits();
    // Together with phaseIndex this names a row of the day's table, so the two must change
    // together, through updatePhase.
    GvgPhaseType phaseType = GvgPhaseType::None;
    int phaseIndex = 0;  // of a live, from 1

    // --- the board and the panel ---
    void TelopControl(TelopControlType type, const std::string& str_telop);
    // The picture's visibility is itself the flag: points read it to refuse a tap, and the back
    // key to choose between closing the view and leaving.
    bool GetShowAgent() const { return imageStand->object().isActive(); }
    void ShowAgent(int agent_id);
    void backFromAgent() { showAgentView(false); }
    void OutlineEffectEnable(bool value);
    const Image& ImageLineBlue() const { return *imageLineBlue; }
    const Image& ImageLineRed() const { return *imageLineRed; }
    Object& ObjSkeletonBase() const { return *objSkeletonBase; }
    const auto& ListRoute() const { return listRoute; }
    // Slots 0 and 1 are the castles, then come four points for each route, empty ones included:
    // slot 3 of route 2 is at 2 + 2 * 4 + 3 = 13.
    std::vector<GvgMapPointCtrl*> ListGvgMapPointCtrl;  // the castles, then route by route

    static Routine<Reply> sendGvgTopView();
    static Routine<Reply> sendGvgSpotView();

private:
    GvgMapPointCtrl& addPoint(Object& parent, float x, GvgMapPointParam param,
                              GvgMap::Direction owner);
    void addRoute(int route, const TemplatePtr& layout);
    void setLines();
    void showAgentView(bool on);
    void loadTextureByResources(int agent_id);
    void chooseTab(bool isChat);
    void SetChatWindow(bool on);

    void endPhase();
    void nextPhase();
    void beginLive();
    Routine<> initializeProgresses();
    void onCombatsOver();
    static void removeOverlays();

    CustomButton *buttonBackHome, *buttonChat, *buttonAgent, *buttonBackFromAgent, *buttonChatZoom,
        *buttonScrollUp, *buttonScrollDown;
    Label *textChat, *textAgent, *textLeftTitle, *textRemainTime;
    PictureSlot *imageBg, *imageStand;
    Image *imageLineBlue, *imageLineRed;
    CanvasGroup* canvasGroupPrepare;
    TemplateSlot *pointTemplate, *progressTemplate, *agentGaugeTemplate;
    Object *imagePutBase, *objPrepare, *objSkeletonBase, *objPanelMapBase, *objPanelProgress,
        *objGvgAgentBase, *objGvgAgentListView, *objGvgAgentListViewBg, *objIsOnChat, *objIsOnAgent;
    std::array<GvgMapRouteCtrl*, kRoutes> gvgMapRouteCtrls;
    std::array<Object*, 4> gridAgentGauge;  // by GvgMapAgentGaugeType
    HomeTelopNewsScript* telopNews;
    GvgAgentListScript* listScript;
    CityChatViewBase* cityChatGuild;
    WIDGETS(buttonBackHome, buttonChat, buttonAgent, buttonBackFromAgent, buttonChatZoom,
            buttonScrollUp, buttonScrollDown, textChat, textAgent, textLeftTitle, textRemainTime,
            imageBg, imageStand, imageLineBlue, imageLineRed, canvasGroupPrepare, pointTemplate,
            progressTemplate, agentGaugeTemplate, imagePutBase, objPrepare, objSkeletonBase,
            objPanelMapBase, objPanelProgress, objGvgAgentBase, objGvgAgentListView,
            objGvgAgentListViewBg, objIsOnChat, objIsOnAgent, gvgMapRouteCtrls, gridAgentGauge,
            telopNews, listScript, cityChatGuild)

    std::array<std::vector<Object*>, kRoutes> listRoute;
    // One for each route, in the order of the routes; initializeProgresses hands out the combats
    // from the front.
    std::vector<GvgProgressCtrl*> listProgress;
    // The effect sits on the shared camera and not on this screen, so it has to be taken off when
    // the screen is hidden.
    Ref<OutlineEffect> mOutline;
    // In turn the countdown, the performances with the pause before the closing one, and the
    // staggered start of the combats. They are apart so that onCombatsOver can drop a pending wait
    // while the countdown, which leads to the next phase, runs on.
    Bag disposableTimeUpdate, disposableWait, mStagger;
};

}  // namespace game
