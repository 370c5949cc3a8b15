#pragma once

#include <string>
#include <vector>

#include "devtools/panel/PanelEntry.h"

namespace game {

// What the debug panel offers. Three of its flags are only kept.
class DebugOptions {
public:
    static constexpr const char* GENELAL_CATEGORY = "General";
    static constexpr const char* RAID = "Raid";

    static DebugOptions& Current();
    std::vector<PanelEntry> entries();

    int GameSpeed() const { return _gameSpeed; }
    void setGameSpeed(int speed);
    void ChangeGameSpeed() const { Engine::get().timeScale = _gameSpeed; }
    bool IsLogStart = true, IsForceShorter = true, IsViewScenario = false;
    int errorType = 0;  // what SendError writes

    static void Test();
    static void ErrorDialogTitle();
    void ログの背景を透過する();  // throws while there is no live
    static void RaidInsert();
    static void VipLevelUp();
    static void DebugAnimationCheckScene();
    void SendError() const;

    void OnPropertyChanged(const std::string& name) { PropertyChanged.raise(*this, name); }
    Signal<DebugOptions&, const std::string&> PropertyChanged;

private:
    int _gameSpeed = 1;
    bool _isAlphaLogBG = true;
};

}  // namespace game
