/*
 * Fills the map's list of girls with twenty samples and colours their gauges. Each sample carries
 * ShowAgent as its handler; the cell keeps that and the id when it is filled, so a tap leads
 * through the cell to the map.
 */
#include "events/gvg/map/GvgAgents.h"

#include "base/addresses/AppDefine.h"
#include "base/formats/TextFormat.h"
#include "events/gvg/map/ScreenGvgMap.h"
#include "shell/widgets/ImageExtensions.h"

namespace game {

void GvgAgentCell::onStart() {
    // Bound once, while id and handler are read at the tap, so a cell that is filled again answers
    // for its new girl.
    buttonCell->onClick(life(), [this] {
        if (onClicked) onClicked(agentId);
    });
}

void GvgAgentCell::UpdateContent(const GvgAgentCellData& itemData) {
    constexpr Color kGreen{0, 1, 0}, kYellow{1, 0.92f, 0.016f}, kRed{1, 0, 0},
        kGrey{0.5f, 0.5f, 0.5f};
    agentId = itemData.AgentId;
    onClicked = itemData.OnClicked;
    bool isOut = itemData.Hp < 1;
    // Someone who is out gets 0 without the division, so an HpMax of 0 does no harm there.
    float fill = isOut ? 0 : static_cast<float>(itemData.Hp) / static_cast<float>(itemData.HpMax);
    imageGauge->amount = fill;
    imageGauge->color = isOut ? kGrey : fill >= 0.5f ? kGreen : fill >= 0.3f ? kYellow : kRed;
    imageIcon->image().color = isOut || itemData.ActionEnd ? kGrey : Color();
    textDead->setActive(isOut);
    textEnd->setActive(!isOut && itemData.ActionEnd);
    imageSpecialEffect->setActive(itemData.SpecialEffect);
    imageIcon->show(
        AppDefine::GetResourceURL_VessamorIconByAssetID(formatText("10_{0:D4}_0401", {agentId})));
}

void GvgAgentListScript::UpdateList() {
    constexpr int kAgents = 20;
    std::vector<GvgAgentCellData> agents;
    for (int i = 0; i < kAgents; ++i) {
        int most = (i + 1) * 1000;
        // Strength falls by a tenth of the full value per girl: the tenth has 1000 of 10000, the
        // eleventh 0, and later ones are below 0 and so count as out.
        agents.push_back({i + 1, most - 2 * i * most / kAgents, most, i < 2, i >= 9, ShowAgent});
    }
    showFromTop(std::move(agents));
}

void GvgAgentListScript::ShowAgent(int agentId) {
    // Does nothing while the map isn't loaded.
    if (auto* map = ScreenGvgMap::loaded()) map->ShowAgent(agentId);
}

void GvgAgentListScript::OnScrollButton(int vec) {
    Controller().ScrollBy(static_cast<float>(vec), 0.3f);
}

void GvgMapAgentGaugeCtrl::UpdateValue(GvgMapAgentGaugeType gaugeType, bool enable) {
    using Rgb = std::array<int, 3>;
    // In the order of GvgMapAgentGaugeType, whose value is the index.
    constexpr Rgb kOn[] = {{255, 210, 228}, {79, 255, 89}, {82, 175, 247}, {255, 213, 87}};
    auto type = static_cast<size_t>(gaugeType);
    // Being off outweighs the type, and a type beyond the table gives white.
    auto [r, g, b] = !enable                 ? Rgb{92, 92, 92}
                     : type < std::size(kOn) ? kOn[type]
                                             : Rgb{255, 255, 255};
    ImageExtensions::SetColor(*imageGaugeValue, r, g, b);
}

}  // namespace game
