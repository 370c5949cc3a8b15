/*
 * Declares the result screen of a melting and the list of items in it; a result's kind picks one
 * of the animations, and isKind is the test to make before a kind serves as an index.
 */
#pragma once

#include "equipment/warehouse/StockGrid.h"
#include "shell/animation/AEPlayer.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/CustomButton.h"

namespace game {

namespace data {
struct anyreward;
}

class OmikujiGetItemList : public StockList {
public:
    void DataListUpdate(const std::vector<data::anyreward>& rewards);
};

// What a molding has given, with one of five shows.
class ScreenEquipOmikujiResult : public ScreenBase {
public:
    static constexpr int32_t kKinds = 5;  // from 1, the poorest
    // Within these bounds kKinds - kind stays between 0 and 4, the valid places in aePlayerResult.
    // A 0 or a 6 is refused.
    static bool isKind(int32_t revelation) { return 1 <= revelation && revelation <= kKinds; }

    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    Routine<> present();
    void showKind(int32_t kind);
    void emptyList();
    void backToLottery();
    void closeAll();

    CustomButton *btn_Close, *btn_Oncemore;
    OmikujiGetItemList* listScript;
    Label* textGetCoin;
    std::array<AEPlayer*, kKinds> aePlayerResult;  // the best first
    WIDGETS(btn_Close, btn_Oncemore, listScript, textGetCoin, aePlayerResult)

    bool isReady = false;
};

}  // namespace game
