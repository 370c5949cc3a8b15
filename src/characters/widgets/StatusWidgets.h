#pragma once

#include <array>
#include <optional>
#include <span>
#include <vector>

#include "engine/layout/Bind.h"
#include "engine/layout/Template.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "pool/characters/CharacterQueries.h"

namespace game {

// The two orders in which screens list a character's values.
using StatusOrder = std::array<STATUS_ID, 8>;
inline constexpr StatusOrder kGdpFirst{GDP, AGR, IND, COM, SAT, MEN, OFF, DEF};
inline constexpr StatusOrder kFarmFirst{AGR, IND, COM, GDP, SAT, MEN, OFF, DEF};

int64_t valueOf(const data_VessamorStatus& status, STATUS_ID id);

// One value as a number and a gauge in pieces. use="StatusPieces" places the four that screens
// show, as mListVessamorStatusPiece0 to 3; showStatusPieces fills them.
class VessamorStatusPiece : public Component {
public:
    static constexpr int GAUGE_SPLIT_COUNT_L = 8;  // pieces
    static constexpr int GAUGE_SPLIT_COUNT_S = 5;  // steps of one
    static constexpr int GAUGE_SPLIT_COUNT_MAX = GAUGE_SPLIT_COUNT_L * GAUGE_SPLIT_COUNT_S;

    void SetStatusValue(int64_t current, int64_t max);  // -1: there is none
    void ClearSlidersValue();
    void SetSliderValue(int index, float value);

private:
    Label* mTextStatusValue;
    std::array<std::optional<Slider*>, GAUGE_SPLIT_COUNT_L> mStatusSliders;
    WIDGETS(mTextStatusValue, mStatusSliders)
};

void showStatusPieces(std::span<VessamorStatusPiece* const, 4> pieces,
                      const data_VessamorStatus& status);

// One value as a text. Only mTextValue must be in its layout.
class VessamorStatusCell : public Component {
public:
    void SetValueEmpty() { show("", "", ""); }
    void SetValueSimple(int64_t value);
    void SetValueSimple(int64_t value, int64_t totalValue);
    void SetValue(int64_t value, bool isComma);
    void SetValue(int64_t value, int64_t totalValue, bool isComma);
    void SetAddValue(int64_t value, bool isComma);
    void SetColor(Color color);
    void SetUpIcon(bool enable);

private:
    void show(const std::string& value, const std::string& add, const std::string& total);

    Label* mTextValue;
    std::optional<Label*> mTextAddValue, mTextTotalValue;
    std::optional<Object*> mImageUpIcon;
    WIDGETS(mTextValue, mTextAddValue, mTextTotalValue, mImageUpIcon)
};

// A row for each of the eight values, made of one template:
//
//     <StatusRows id="mRows" row="Line" first="farm" gap="6"/>     a Grid: columns="2" makes two
//     <Template id="Line">
//       <Box size="600 48">
//         <Image id="sign" .../> <Label id="name" .../>            filled in; either may be missing
//         <VessamorStatusCell id="cell0">...</VessamorStatusCell>  and cell1, for "after"
//
//     for (auto& row : mRows->rows()) row.cell[0]->SetValueSimple(valueOf(status, row.id));
class StatusRows : public Component {
public:
    struct Row {
        STATUS_ID id = AGR;
        Object* object = nullptr;
        std::optional<Image*> sign;
        std::optional<Label*> name;
        std::vector<VessamorStatusCell*> cell;
        WIDGETS(sign, name, cell)
    };

    TemplatePtr row;
    StatusOrder order = kGdpFirst;
    std::array<SpritePtr, 8> signs;  // by the values' numbers

    const std::array<Row, 8>& rows() const { return mRows; }
    void onBuilt(Object&) override;

private:
    std::array<Row, 8> mRows;
};

}  // namespace game
