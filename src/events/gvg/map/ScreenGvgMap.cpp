/*
 * Builds the map once and then runs the screen around it. AwakeAsync adds the two castles and the
 * four routes, each with its linked points and one combat view. Each showing sets the lines,
 * closes the agent view, restores the chosen tab, binds the buttons and at last lets FixPhase pick
 * the phase by the clock. Hiding undoes what would outlast the screen: the phase, overlays, units,
 * outline and effects. The chat, the agent list and the agent view take turns in the panel, and
 * their objects' active flags are the state that records which one is open.
 */
#include "events/gvg/map/ScreenGvgMap.h"

#include "assets/loading/DataLoader.h"
#include "base/addresses/AppDefine.h"
#include "base/formats/TextFormat.h"
#include "base/helpers/Random.h"
#include "battle/OnField.h"
#include "battle_view/field/EffectManager.h"
#include "engine/platform/Platform.h"
#include "engine/ui/Fading.h"
#include "engine/ui/Ui.h"
#include "net/Call.h"
#include "shell/display/CameraManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "social/chat/ChatEvents.h"

namespace game {
namespace {

using GvgMap::Direction;

constexpr int kGuildChannel = ChatManager::CHAT_CHANNEL_GUILD;
constexpr float kCastleReach = 470;

struct RouteShape {
    float y, reach;  // its points stand so far to either side
    std::array<GvgMapPointType, 4> points;
    size_t contested;  // the point at which its combats are seen
};
using enum GvgMapPointType;
// Slots 0 and 1 share the left spot and slots 2 and 3 the right one, so each pair holds one real
// point and one None. Route 1 names slot 2 as contested, which is empty but lies just where the
// wall of slot 3 stands.
constexpr RouteShape kRouteShapes[ScreenGvgMap::kRoutes] = {
    {335, 400, {Wall, None, Plains, None}, 0},
    {140, 175, {None, Plains, None, Wall}, 2},
    {-140, 175, {Wall, None, Plains, None}, 0},
    {-323, 400, {None, Plains, None, Wall}, 2},
};

}  // namespace

ScreenGvgMap* ScreenGvgMap::loaded() {
    return ScreenManager::Instance().GetScreen<ScreenGvgMap>(ScreenName::GvgMap);
}

// --- the board ---

Routine<> ScreenGvgMap::AwakeAsync() {
    play(life(),
         fadeTo(*canvasGroupPrepare, 0, 0.8).ease(Ease::InCubic).loops(kEndless, Loop::Yoyo));
    imageBg->show(AppDefine::getResourceImageByImage("Gvg/ground"));
    TelopControl(TelopControlType::Clear, "");

    TemplatePtr route = co_await DataLoader::AssetDataLoadAsync<TemplatePtr>(
        AppDefine::COMMON_URL + "Images/Gvg/Route.prefab");
    // The castles come first, left then right, because addRoute finds them in the list by
    // INDEX_LEFT and INDEX_RIGHT.
    addPoint(*objPanelMapBase, -kCastleReach, {Castle, 0, -1}, Direction::Left);
    addPoint(*objPanelMapBase, kCastleReach, {Castle, 0, 1}, Direction::Right);
    for (int i = 0; i < kRoutes; ++i) addRoute(i, route);
}

GvgMapPointCtrl& ScreenGvgMap::addPoint(Object& parent, float x, GvgMapPointParam param,
                                        Direction owner) {
    auto& point = pointTemplate->kept->instantiate<GvgMapPointCtrl>(parent, *this);
    point.object().layout.position = {x, 0};
    point.SetParam(param);
    point.SetOwner(owner);
    ListGvgMapPointCtrl.push_back(&point);
    return point;
}

// A route whose layout can't be had is still a place for its points.
void ScreenGvgMap::addRoute(int route, const TemplatePtr& layout) {
    const RouteShape& shape = kRouteShapes[route];
    Object& way = layout ? layout->instantiate(*objPanelMapBase) : objPanelMapBase->add("Route");
    way.layout.position = {0, shape.y};

    auto& points = listRoute[static_cast<size_t>(route)];
    GvgMapPointCtrl* before = ListGvgMapPointCtrl[GvgMap::INDEX_LEFT];
    for (int index = 0; GvgMapPointType type : shape.points) {
        bool isLeft = index < 2;
        Direction side = isLeft ? Direction::Left : Direction::Right;
        auto& point = addPoint(way, isLeft ? -shape.reach : shape.reach, {type, route, index},
                               type == None ? Direction::None : side);
        point.ObjLeft = &before->object();
        // For slot 0 the point before is the left castle, from which all four routes start, so it
        // gets no single right neighbour.
        if (index++ > 0) before->ObjRight = &point.object();
        points.push_back(&point.object());
        before = &point;
    }
    before->ObjRight = &ListGvgMapPointCtrl[GvgMap::INDEX_RIGHT]->object();

    auto& progress =
        progressTemplate->kept->instantiate<GvgProgressCtrl>(*objPanelProgress, ObjSkeletonBase());
    progress.Initialize();
    progress.object().setActive(false);
    // A point's position is relative to its route, so the two are added: route 1 gives {0 + 175,
    // 140 + 0}. This relies on both panels having the same origin.
    progress.object().layout.position =
        way.layout.position + points[shape.contested]->layout.position;
    listProgress.push_back(&progress);
}

void ScreenGvgMap::setLines() {
    using March = GvgMapLineCtrl::MarchDirection;
    for (int route = 0; route < kRoutes; ++route) {
        auto [own, middle, theirs] =
            gvgMapRouteCtrls[static_cast<size_t>(route)]->GvgMapLineCtrls();
        own->SetLine(March::None, Direction::Left, route, 0, *this);
        // Odd routes attack and even ones defend, in keeping with the contested spot lying on the
        // right or on the left. With no owner the stretch itself is hidden and its arrow alone is
        // seen.
        middle->SetLine(route % 2 ? March::Offense : March::Defense, Direction::None, route, 1,
                        *this);
        theirs->SetLine(March::None, Direction::Right, route, 2, *this);
    }
}

// --- showing and leaving ---

void ScreenGvgMap::OnEnabledScreen() {
    setLines();
    backFromAgent();
    // The tab chosen last survives hiding in this flag. It is applied after backFromAgent, which
    // switches the agent list on whichever tab is open.
    bool isChat = objIsOnChat->isActiveSelf();
    objGvgAgentListView->setActive(!isChat);  // the two share their place
    cityChatGuild->OnEnabledInitialize(shown());
    SetChatWindow(isChat);

    buttonBackHome->onClick(shown(), [this] {
        // Closing the agent view first lets OnBackKey leave for GvgTop at once; the back key by
        // itself would only close the view.
        backFromAgent();
        OnBackKey();
    });
    buttonChat->onClick(shown(), [this] { chooseTab(true); });
    buttonAgent->onClick(shown(), [this] { chooseTab(false); });
    buttonBackFromAgent->onClick(shown(), [this] { backFromAgent(); });
    buttonChatZoom->onClick(shown(), [] {
        ScreenManager::Instance().ChangeScreen(ScreenName::Chat,
                                               ScreenChatOpenParam{CHATCHANNELTAB::GUILD});
    });
    buttonScrollUp->onClick(shown(), [this] { listScript->OnScrollButton(-1); });
    buttonScrollDown->onClick(shown(), [this] { listScript->OnScrollButton(1); });
    Ui::get().platform.resumed.on(shown(), [this] { OnApplicationPause(false); });

    listScript->UpdateList();
    // Comes last because backFromAgent has switched imagePutBase on, and updatePhase puts it
    // right, showing it in Prepare alone.
    FixPhase(false);
}

void ScreenGvgMap::OnBackKey() {
    if (GetShowAgent()) return backFromAgent();
    ScreenManager::Instance().ChangeScreen(ScreenName::GvgTop);
}

void ScreenGvgMap::OnDisableScreen() {
    // The chat's own screen is shown before this one is hidden, and may view the channel already.
    if (!ScreenManager::Instance().CheckSameLastScreen(ScreenName::Chat))
        ChatManager::Instance().SetViewingChannel(false, kGuildChannel);
    // Clears the countdown and the waits first, so that no callback of theirs can open an overlay
    // or start a combat after the removals below.
    endPhase();
    removeOverlays();
    removeUnits();
    OutlineEffectEnable(false);  // the camera goes on to the next screen
    if (auto* effects = onField<EffectManager>()) effects->RemoveManagedEffectAll();
}

void ScreenGvgMap::TelopControl(TelopControlType type, const std::string& str_telop) {
    // Add keeps the texts already there, ClearAndAdd drops them first, and Clear drops them, hides
    // the strip and ignores str_telop.
    if (type != TelopControlType::Add) telopNews->CrearTelopText();
    telopNews->object().setActive(type != TelopControlType::Clear);
    if (type == TelopControlType::Clear) return;
    telopNews->AddTelopText(str_telop);
    telopNews->Run(type == TelopControlType::ClearAndAdd);
}

void ScreenGvgMap::OutlineEffectEnable(bool value) {
    if (mOutline && !value) mOutline->destroy();
    // The check on mOutline keeps a repeated call with true from adding a second effect to the
    // camera.
    if (!mOutline && value)
        mOutline = &CameraManager::Instance().camera->object().add<OutlineEffect>();
}

Routine<Reply> ScreenGvgMap::sendGvgTopView() {
    return call(NetworkManager::callGvgTopview);
}

Routine<Reply> ScreenGvgMap::sendGvgSpotView() {
    return call(NetworkManager::callGvgSpotview);
}

// --- the panel ---

void ScreenGvgMap::chooseTab(bool isChat) {
    constexpr Color kWhite{1, 1, 1}, kBlack{0, 0, 0};
    // Must precede the loop: closing the agent view switches imagePutBase and the agent list on,
    // and the loop then hides them for the chat.
    if (isChat && objGvgAgentBase->isActiveSelf()) backFromAgent();
    for (Object* part : {imagePutBase, objGvgAgentListView, objIsOnAgent}) part->setActive(!isChat);
    objIsOnChat->setActive(isChat);
    textChat->setColor(isChat ? kWhite : kBlack);
    textAgent->setColor(isChat ? kBlack : kWhite);
    SetChatWindow(isChat);
}

void ScreenGvgMap::SetChatWindow(bool on) {
    cityChatGuild->object().setActive(on);
    if (!on) return cityChatGuild->SetChannelTab(CityChatViewBase::kNoTab);
    ChatManager& chat = ChatManager::Instance();
    chat.SetViewingChannel(false, kGuildChannel);
    chat.newMessage[kGuildChannel] = false;
    cityChatGuild->SetChannelTab(kGuildChannel);
    cityChatGuild->RefreshView();
}

void ScreenGvgMap::ShowAgent(int agent_id) {
    constexpr int kSteps = 8;
    loadTextureByResources(agent_id);
    for (int type = 0; Object * grid : gridAgentGauge) {
        // The grids keep their cells between agents, so without this each new agent would add
        // eight more.
        grid->destroyChildren();
        // Gives 1 to 8, so at least one cell is lit. A count of 3 passes true to cells 0 to 2 and
        // false to the other five.
        int count = 1 + randomBelow(kSteps);
        for (int i = 0; i < kSteps; ++i) {
            agentGaugeTemplate->kept->instantiate<GvgMapAgentGaugeCtrl>(*grid).UpdateValue(
                GvgMapAgentGaugeType{type}, i < count);
        }
        ++type;
    }
    showAgentView(true);
}

void ScreenGvgMap::loadTextureByResources(int agent_id) {
    // The id is padded to four digits: agent 12 gives 10_0012_0101.
    imageStand->show(
        AppDefine::GetResourceURL_VessamorStandByAssetID(formatText("10_{0:D4}_0101", {agent_id})));
}

void ScreenGvgMap::showAgentView(bool on) {
    objGvgAgentBase->setActive(on);
    for (Object* part : {imagePutBase, objGvgAgentListView, objGvgAgentListViewBg})
        part->setActive(!on);
    for (GvgMapPointCtrl* point : ListGvgMapPointCtrl) {
        // Just the player's own side gets the arrows, which mark where the agent in view may be
        // put.
        if (point->Owner == Direction::Left) point->ShowArrow.set(on);
    }
}

}  // namespace game
