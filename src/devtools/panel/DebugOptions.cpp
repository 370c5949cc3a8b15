/*
 * Builds the debug panel's entries and carries out their actions. entries() makes each Control
 * from button(), which runs an action, or valueOf(), which reads and writes a variable in place;
 * the game speed has its own, because a change has to be applied too. Actions that take time run
 * as routines on the life of a manager, not of the panel.
 */
#include "devtools/panel/DebugOptions.h"

#include <stdexcept>

#include "app/Scenes.h"
#include "battle/OnField.h"
#include "battle_view/hud/BattleUIManager.h"
#include "devtools/DevelopmentTools.h"
#include "devtools/reporter/QY_Settings.h"
#include "devtools/reporter/TrialLines.h"
#include "devtools/scenes/TestScenes.h"
#include "net/NetworkManager.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenEvents.h"
#include "social/chat/ChatManager.h"

namespace game {
namespace {

using Control = PanelEntry::Control;

Control button(std::function<void()> press, bool closesPanel = false) {
    return {.press = std::move(press), .closesPanel = closesPanel};
}

// Keeps a reference, so the variable must outlive the entry. A bool becomes a Flag and other types
// a Number; the setter casts, so for a bool 0 is false and any other number true.
template <class Value>
Control valueOf(Value& value) {
    return {.kind = std::is_same_v<Value, bool> ? PanelEntry::Flag : PanelEntry::Number,
            .get = [&value] { return value; },
            .set = [&value](int to) { value = static_cast<Value>(to); }};
}

// Ends what the way to the title ends, and in the same order.
Routine<> leaveFor(std::string scene) {
    publish(ReturnToTitleEvent());
    ChatManager::Instance().Stop();
    NetworkManager::Instance().Reset();
    co_await frames(2);  // who has lost a call may ask for a scene, and the last wish wins
    SceneManager& scenes = SceneManager::Instance();
    scenes.SetScene(scene);
    Ref<Object> old = Engine::get().scene();
    // Waits until loading stops, or until the old scene is gone and the new one has the name. The
    // name alone would match at once if the scene being left has the same one.
    co_await until(
        [&] { return !scenes.CheckLoading() || (!old && Engine::get().scene()->name == scene); });
    // Loading may have ended in a scene someone else asked for; play then goes on.
    if (Engine::get().scene()->name == scene) endPlay();
}

}  // namespace

DebugOptions& DebugOptions::Current() {
    static DebugOptions options;
    return options;
}

std::vector<PanelEntry> DebugOptions::entries() {
    Control speed{.kind = PanelEntry::Number,
                  .get = [this] { return GameSpeed(); },
                  .set = [this](int to) { setGameSpeed(to); },
                  .least = 1,
                  .most = 10};
    bool& takesScreenShots = QY::QY_Settings::Instance().IsCreateScreenShot;
    // clang-format off
    return {
        {"Test", "test", "test", 0, button(Test)},
        {"ErrorDialogTitle", GENELAL_CATEGORY, "エラー:タイトルへ戻る", 0, button(ErrorDialogTitle, true)},
        {"GameSpeed", GENELAL_CATEGORY, "Game Speed", 0, speed},
        {"IsLogStart", "戦闘", "ログON/OFF", 0, valueOf(IsLogStart)},
        {"ログの背景を透過する", "戦闘", "ログ背景透過する", 1, button([this] { ログの背景を透過する(); })},
        {"RaidInsert", RAID, "レイド発生", 0, button(RaidInsert)},
        {"VipLevelUp", "Player情報", "Vip", 0, button(VipLevelUp)},
        {"IsForceShorter", "有償石", "有償石強制的に実行不可", 0, valueOf(IsForceShorter)},
        {"DebugAnimationCheckScene", "デバッグ機能", "アニメーション確認", 0, button(DebugAnimationCheckScene, true)},
        {"IsViewScenario", "シナリオ", "全開放", 0, valueOf(IsViewScenario)},
        {"SS撮影有効化", "Issue Reporter", "SS撮影有効化", 0, valueOf(takesScreenShots)},
        {"errorType", "Test", "errorType", 0, valueOf(errorType)},
        {"SendError", "Test", "SendError", 0, button([this] { SendError(); })},
    };
    // clang-format on
}

void DebugOptions::setGameSpeed(int speed) {
    // Stored first, because ChangeGameSpeed() isn't given the speed.
    _gameSpeed = speed;
    ChangeGameSpeed();
}

void DebugOptions::Test() {
    logInfo("Test");
}

void DebugOptions::ErrorDialogTitle() {
    data::jsonerror error{
        .code = 8, .message = "これはデバッグパネルから開いた、\nエラー確認用のダイアログです。"};
    error.opt.dialog_type = 8;
    NetworkManager& network = NetworkManager::Instance();
    // Pressing this entry closes the panel, so the dialog runs on the network manager's life.
    start(network.life(), network.OpenNetworkErrorDialog("確認用エラーダイアログ", error));
}

void DebugOptions::ログの背景を透過する() {
    auto* display = onField<BattleUIManager>();
    // Checked before the flag is flipped, so a failed press leaves it unchanged.
    if (!display || !display->BattleMenu()) throw std::runtime_error("ライブの画面がありません");
    // Passes the old value and stores its opposite: false is passed, true is kept for the next
    // press.
    display->ChangeBGAlpha(std::exchange(_isAlphaLogBG, !_isAlphaLogBG));
}

void DebugOptions::RaidInsert() {
    start(NetworkManager::Instance().life(), NetworkManager::callRaidInsert());
}

void DebugOptions::VipLevelUp() {
    constexpr int32_t kProduct = 19, kPrisms = 4, kPrice = 10;
    start(NetworkManager::Instance().life(),
          NetworkManager::callBuyShopItem(kProduct, kPrisms, kPrice));
}

void DebugOptions::DebugAnimationCheckScene() {
    // The routine waits through the scene change, so its owner has to outlast the old scene.
    start(DevelopmentTools::Instance().life(), leaveFor(TestScenes::kMenu));
}

void DebugOptions::SendError() const {
    QY::writeTrialLine(errorType);
}

}  // namespace game
