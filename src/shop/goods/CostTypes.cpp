/*
 * Ties each cost type to the pool amount that pays for it and to the dialog for a shortage. One
 * table serves the test and the dialog lookup, so the two can't disagree about which types are
 * known. Amounts are read from the pool at every call and nothing is kept here.
 */
#include "shop/goods/CostTypes.h"

#include <algorithm>

#include "base/helpers/CommonEnum.h"
#include "pool/player/PlayerQueries.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

using Type = shop_cost_type_DEF;
using Pool = const PlayerQueries&;

struct CostType {
    int32_t id;
    const char* shortageDialog;
    // A plain function pointer, so the lambdas in the table must capture nothing.
    int64_t (*owned)(Pool);
};

// The shops' rows say SILVER for material.
constexpr CostType kCostTypes[] = {
    {Type::GOLD, "DIALOG_GOLD_SHORTAGE", [](Pool pool) -> int64_t { return pool.getGameMoney(); }},
    {Type::SILVER, "DIALOG_MATERIAL_SHORTAGE",
     [](Pool pool) -> int64_t { return pool.getMaterial(); }},
    {Type::PRISM, "DIALOG_CRISTAL_SHORTAGE",
     [](Pool pool) -> int64_t { return pool.getRealMoneyCoin(); }},
    {Type::JEWELTICKET, "DIALOG_JEWELTICKET_SHORTAGE",
     [](Pool pool) -> int64_t { return pool.getJewelTicket(); }},
};

const CostType* find(int32_t id) {
    const CostType* found = std::ranges::find(kCostTypes, id, &CostType::id);
    return found == std::end(kCostTypes) ? nullptr : found;
}

}  // namespace

// Owning exactly the price is enough: 100 against a price of 100 isn't short, 99 is.
bool isShortOf(int32_t costType, int64_t price) {
    const CostType* type = find(costType);
    return type && type->owned(poolOf<PlayerQueries>()) < price;
}

const char* shortageDialogOf(int32_t costType) {
    const CostType* type = find(costType);
    return type ? type->shortageDialog : "";
}

// The callback goes to the sale dialog only when she agrees; if she declines, it is dropped
// uncalled.
Routine<> offerToSellParts(std::function<void()> closed) {
    if (co_await ask(shortageDialogOf(Type::SILVER)))
        ScreenManager::Instance().AddDialog(ScreenName::DialogEquipPartsSellSelect,
                                            std::move(closed));
}

}  // namespace game
