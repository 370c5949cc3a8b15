#pragma once

#include <functional>

#include "shell/lists/QmrListView.h"
#include "shell/screens/ScreenBase.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

struct GvgAgentCellData {
    int AgentId = 0, Hp = 0, HpMax = 0;
    bool SpecialEffect = false, ActionEnd = false;
    std::function<void(int agentId)> OnClicked;
};

// A girl who can be sent to a point, with the strength that she has left.
class GvgAgentCell : public QmrListViewCell<GvgAgentCellData> {
public:
    void onStart() override;
    void UpdateContent(const GvgAgentCellData& itemData) override;

private:
    CustomButton* buttonCell;
    PictureSlot* imageIcon;
    Image* imageGauge;
    Object *imageSpecialEffect, *textEnd, *textDead;
    WIDGETS(buttonCell, imageIcon, imageGauge, imageSpecialEffect, textEnd, textDead)

    int agentId = -1;
    std::function<void(int)> onClicked;
};

// The player's girls on the map; they are samples.
class GvgAgentListScript : public QmrListView<GvgAgentCellData> {
public:
    void UpdateList();
    static void ShowAgent(int agentId);
    void OnScrollButton(int vec);
};

enum class GvgMapAgentGaugeType { Gdp, Farm, Commerce, Industry };

// One of the eight steps of a girl's gauge.
class GvgMapAgentGaugeCtrl : public Component {
public:
    void UpdateValue(GvgMapAgentGaugeType gaugeType, bool enable);

private:
    Image* imageGaugeValue;
    WIDGETS(imageGaugeValue)
};

}  // namespace game
