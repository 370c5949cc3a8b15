#pragma once

#include <optional>
#include <string>
#include <vector>

#include "records/replies/ShopRecords.h"

// What a gacha's title means for this player: how she pays, and what she is promised.
namespace game {

// The item ids of a cost that have a meaning of their own.
struct GachaSource {
    static constexpr int32_t Free = -2, Gem = -1, NormalTicket = 40301, EquipTicket = 40701;
};
enum class GACHA_CATEGORY { NONE, UNIT, EQUIP, STEPUP };

inline GACHA_CATEGORY categoryOf(const data::response_gacha_title& title) {
    return static_cast<GACHA_CATEGORY>(title.gra.type);
}
bool canBeDrawn(const data::response_gacha_title& title);  // a type that isn't known has no buttons
bool offersFreeDraw(const data::response_gacha_title& title);
// One of a title's pictures: 2000 is its banner.
std::string gachaPicture(int32_t imageTitle, int kind);

bool canPay(const data::gacha_consume_t& cost);
// The way of paying that a button shows and uses; null when there is none to show.
data::gacha_consume_t* chooseCost(std::vector<data::gacha_consume_t>& costs);
int discountOf(const data::gacha_consume_t& cost, int32_t listPrice);  // in percent; 0: none

// The note on what is guaranteed, with tags; nothing when its box is to stay hidden.
std::optional<std::string> guaranteeNote(const data::response_gacha_title& title,
                                         const data::gacharec* record, bool hasFreeDraw);

// How far the girl of a heart is from her next step.
struct PieceCounter {
    std::string textId;
    int64_t value;
};
std::optional<PieceCounter> pieceCounterOf(int32_t heart);

}  // namespace game
